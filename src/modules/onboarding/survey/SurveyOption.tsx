import { StyleSheet } from 'react-native'
import { isTablet } from '@/client/cachedDeviceInfo'
import { colors } from '@/components/colors'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'

interface SurveyOptionProps {
  label: string
  isSelected: boolean
  onPress: () => void
}

const { white } = colors.dark
const { pink } = colors.dark.accent
const labelSize = isTablet ? { fontSize: 18, lineHeight: 24 } : {}

export const SurveyOption = ({ label, isSelected, onPress }: SurveyOptionProps) => (
  <PressableOpacity
    role="radio"
    aria-checked={isSelected}
    onPress={onPress}
    activeOpacity={0.7}
    hitSlop={0}
    style={[styles.option, isSelected && styles.selected]}
  >
    <Text size="sm" weight="semibold" color={isSelected ? pink : white} {...labelSize}>
      {label}
    </Text>
  </PressableOpacity>
)

const styles = StyleSheet.create({
  option: { borderWidth: 1, borderColor: '#666', borderRadius: 8, padding: 16 },
  selected: { borderColor: pink, backgroundColor: `${pink}0A` },
})
