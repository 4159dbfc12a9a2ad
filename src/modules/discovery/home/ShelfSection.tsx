import { memo } from 'react'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import type { DiscoveryShelf } from '@/contract/records/series'
import { SCREEN_PADDING } from '@/state/appConstants'
import { CoverRow } from './CoverRow'
import type { CoverSize } from './coverSize'

interface ShelfSectionProps {
  shelf: DiscoveryShelf
  coverSize: CoverSize
  isUpdateFontsAndSpacingVariant: boolean
}

export const ShelfSection = memo(function ShelfSection({
  shelf,
  coverSize,
  isUpdateFontsAndSpacingVariant,
}: ShelfSectionProps) {
  return (
    <Box marginBottom={24}>
      <Text
        role="heading"
        size="lg"
        weight={isUpdateFontsAndSpacingVariant ? 'semibold' : 'bold'}
        marginHorizontal={SCREEN_PADDING}
        marginBottom={12}
      >
        {shelf.title}
      </Text>
      {shelf.vertical ? (
        <Box paddingHorizontal={SCREEN_PADDING} gap={12}>
          {shelf.data.map(({ id, title, summary }) => (
            <Box key={id}>
              <Text weight="bold" color={colors.dark.accent.secondary}>
                {title}
              </Text>
              <Text size="sm">{summary}</Text>
            </Box>
          ))}
        </Box>
      ) : (
        <CoverRow series={shelf.data} coverSize={coverSize} />
      )}
    </Box>
  )
})
