import { type ReactNode, useState } from 'react'
import { useWindowDimensions } from 'react-native'
import { ScrollView } from 'react-native-gesture-handler'
import { Box } from '@/components/Box'
import { BoxStack } from '@/components/BoxStack'
import { ShimmerPlaceholder } from '@/components/ShimmerPlaceholder'
import { Text } from '@/components/Text'
import { useIsLandscape, useSidePadding } from '@/components/window'
import type { SeriesDetails } from '@/contract/records/series'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useTranslation } from '@/texts/useTranslation'
import { CoverImage } from './CoverImage'

const cover = { width: 130, height: 186 }

interface SummaryContentProps {
  seriesDetails: SeriesDetails | undefined
  isBusy: boolean
  onCoverLoadEnd?: () => void
}

export function SummaryContent({ seriesDetails, isBusy, onCoverLoadEnd }: SummaryContentProps) {
  const { t } = useTranslation()
  const { isVariant } = useSafeABTest('testUpdateFontsAndSpacing')

  if (isBusy) return <SummaryShimmer />
  if (!seriesDetails) {
    return (
      <Text textAlign="center" paddingVertical={32}>
        {t('summary:no_summary_data_available')}
      </Text>
    )
  }
  const { title, summary, episodesCount, coverUrl } = seriesDetails
  return (
    <ScrollableContent>
      <BoxStack space="md">
        <Box flexDirection="row" gap={16} paddingRight={32}>
          <CoverImage source={coverUrl} {...cover} onLoadEnd={onCoverLoadEnd} />
          <Box flex={1} gap={8}>
            <Text role="heading" {...(isVariant ? h1 : bold)}>
              {title}
            </Text>
            <Text weight="semibold">{t('ui:episodes_number', { number: episodesCount })}</Text>
          </Box>
        </Box>
        <Text>{summary.trimEnd()}</Text>
      </BoxStack>
    </ScrollableContent>
  )
}

const MAX_WINDOW_SHARE = 0.6
/** Height of the button below the summary, with its margins. In landscape, the summary gets the rest of the window. */
const BUTTON_AREA_HEIGHT = 110

/** Makes a long summary scroll, so that the button below it stays visible. */
function ScrollableContent({ children }: { children: ReactNode }) {
  const { height } = useWindowDimensions()
  const maxHeight = useIsLandscape() ? height - BUTTON_AREA_HEIGHT : height * MAX_WINDOW_SHARE
  const [contentHeight, setContentHeight] = useState(0)
  return (
    <ScrollView
      style={{ maxHeight }}
      bounces={false}
      // If the whole summary is visible, a drag should move the bottom sheet instead of scrolling.
      scrollEnabled={contentHeight > maxHeight}
      onContentSizeChange={(_, height) => setContentHeight(height)}
    >
      {children}
    </ScrollView>
  )
}

const h1 = { size: 'h1', weight: 'semibold' } as const
const bold = { size: 'xl', weight: 'bold' } as const

function SummaryShimmer() {
  const window = useWindowDimensions().width
  const sidePadding = useSidePadding(0.5)
  const width = useIsLandscape() ? window / 2 - 2 * sidePadding : window
  return (
    <BoxStack space="md">
      <Box flexDirection="row" gap={16}>
        <CoverImage source="" {...cover} />
        <Box>
          <ShimmerPlaceholder width={120} h={30} mt={0} />
          <ShimmerPlaceholder width={90} h={20} />
        </Box>
      </Box>
      <Box>
        {[0.85, 0.9, 0.75].map((share) => (
          <ShimmerPlaceholder key={share} width={Math.round(share * width)} />
        ))}
      </Box>
    </BoxStack>
  )
}
