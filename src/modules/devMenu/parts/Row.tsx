import type { ReactNode } from 'react'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'

export const Row = ({ title, children }: { title: string; children: ReactNode }) => (
  <Box flexDirection="row" alignItems="center" justifyContent="space-between" gap={12} minHeight={44}>
    <Text flexShrink={1}>{title}</Text>
    {children}
  </Box>
)
