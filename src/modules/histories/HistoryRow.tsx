import type { ReactNode } from 'react'
import { Box } from '@/components/Box'
import { typography } from '@/components/typography'

const GAP = 20
/** Of the row, for what happened. */
export const ROW_SHARE = 0.7

/** Of a title and so many small lines. */
export const getRowHeight = (smallLines: number) =>
  typography.lg.normal.lineHeight + smallLines * typography.sm.normal.lineHeight + GAP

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
  <Box flexDirection="row" alignItems="center" justifyContent="space-between" gap={12} marginBottom={GAP}>
    <Box flexDirection="row" alignItems="center" gap={12} maxWidth={`${ROW_SHARE * 100}%`}>
      {/* In a box: browsers would shrink the drawing itself. */}
      {icon && <Box>{icon}</Box>}
      <Box flexShrink={1}>{children}</Box>
    </Box>
    <Box flexShrink={1} alignItems="flex-end">
      {right}
    </Box>
  </Box>
)
