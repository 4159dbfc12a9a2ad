import { StyleSheet } from 'react-native'
import { Badge } from '@/ui-kit'
import { Box } from './Box'
import { type FeatherName, Icon } from './Icon'
import { LoadingSpinner } from './LoadingSpinner'
import { PressableOpacity } from './PressableOpacity'
import { Text } from './Text'
import type { TypographySize } from './typography'

type MenuOptionProps = {
  label: string
  onPress: () => void
  icon?: FeatherName
  size?: TypographySize
  hasRightChevron?: boolean
  /** A short label such as "NEW". */
  badge?: string
  isLoading?: boolean
  /** Shows the icon for a link that leaves the app. */
  openRemoteUrl?: boolean
}

/** A row of a settings screen. */
export function MenuOption({
  label,
  onPress,
  icon,
  size = 'md',
  hasRightChevron = false,
  badge,
  isLoading = false,
  openRemoteUrl = false,
}: MenuOptionProps) {
  const mark = hasRightChevron ? 'chevron-right' : openRemoteUrl ? 'external-link' : undefined
  return (
    <PressableOpacity onPress={onPress} aria-label={label} aria-busy={isLoading} style={styles.row}>
      <Box flexDirection="row" alignItems="center" gap={12} flexShrink={1}>
        {icon && <Icon family="Feather" name={icon} />}
        <Text size={size} flexShrink={1} selectable={false}>
          {label}
        </Text>
        {badge && <Badge label={badge} />}
      </Box>
      <Box flexDirection="row" alignItems="center" gap={8}>
        {isLoading && <LoadingSpinner size="small" />}
        {mark && <Icon family="Feather" name={mark} size={20} />}
      </Box>
    </PressableOpacity>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
})
