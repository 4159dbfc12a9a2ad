import type { ReactNode } from 'react'
import { Box } from '@/components/Box'

export const HistoryRow = ({
  icon,
  children,
  right,
}: {
  icon?: ReactNode
  children: ReactNode
  right: ReactNode
}) => (
  <Box flexDirection="row" alignItems="center" justifyContent="space-between" gap={12} marginBottom={20}>
    <Box flexDirection="row" alignItems="center" gap={12} maxWidth="70%">
      {/* The box prevents browsers from shrinking the icon. */}
      {icon && <Box>{icon}</Box>}
      <Box flexShrink={1}>{children}</Box>
    </Box>
    <Box flexShrink={1} alignItems="flex-end">
      {right}
    </Box>
  </Box>
)
