import type { ReactNode } from 'react'
import { Box } from '@/components/Box'

/** What happened on the left, what it was worth on the right. */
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
      {/* In a box: browsers would shrink the drawing itself. */}
      {icon && <Box>{icon}</Box>}
      <Box flexShrink={1}>{children}</Box>
    </Box>
    <Box flexShrink={1} alignItems="flex-end">
      {right}
    </Box>
  </Box>
)
