import type { ReactNode } from 'react'
import { Box } from '@/components/Box'
import { typography } from '@/components/typography'

const GAP = 20
/** Share of the row's width that the left side can take up. */
export const LEFT_SHARE = 0.7

/** Returns the height of a row with this number of lines in small text below the title. */
export const getRowHeight = (smallLines: number, titleLines = 1) =>
  titleLines * typography.lg.normal.lineHeight + smallLines * typography.sm.normal.lineHeight + GAP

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
    <Box flexDirection="row" alignItems="center" gap={12} maxWidth={`${LEFT_SHARE * 100}%`}>
      {/* The box prevents browsers from shrinking the icon. */}
      {icon && <Box>{icon}</Box>}
      <Box flexShrink={1}>{children}</Box>
    </Box>
    <Box flexShrink={1} alignItems="flex-end">
      {right}
    </Box>
  </Box>
)
