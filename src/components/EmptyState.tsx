import type { ReactNode } from 'react'
import { Box } from './Box'
import { colors } from './colors'
import { Icon, type IconProps } from './Icon'
import { Text } from './Text'

type EmptyStateProps = {
  message: string
  icon?: Extract<IconProps, { family?: 'Ionicons' }>['name']
  children?: ReactNode
}

/** A message in place of missing content. `children` can offer an action. */
export function EmptyState({ message, icon = 'film-outline', children }: EmptyStateProps) {
  return (
    <Box flex={1} alignItems="center" justifyContent="center" gap={16} padding={32}>
      <Icon name={icon} size={44} color={colors.dark.grey.normal} />
      <Text textAlign="center" color={colors.dark.textAlt.secondary} maxWidth={280} aria-live="polite">
        {message}
      </Text>
      {children}
    </Box>
  )
}
