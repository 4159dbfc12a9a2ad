import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { LogoSvg } from '@/components/LogoSvg'
import type { DiscoverySeries } from '@/contract/records/series'
import { DevMenuGate } from '@/modules/devMenuGate'
import { EmailVerificationPrompt } from '@/modules/rewards'
import { getHeaderHeight, getSectionListHeaderContentTop } from './headerHeight'
import { PromotedSeries } from './PromotedSeries'
import { PullIndicator, type PullIndicatorProps } from './PullIndicator'

const DEFAULT_INTERVAL_MS = 2500
const noTeasers = {}

interface DiscoveryListHeaderProps extends PullIndicatorProps {
  promotedSeriesList?: DiscoverySeries[]
  promotedSeriesListIntervalMS?: number
  teasersList?: Record<string, string>
  isSmallerPromoCovers?: boolean
  paddingHorizontal: number
  isUpdateFontsAndSpacingVariant: boolean
}

export function DiscoveryListHeader({
  promotedSeriesList = [],
  promotedSeriesListIntervalMS,
  teasersList = noTeasers,
  isSmallerPromoCovers = false,
  paddingHorizontal,
  isUpdateFontsAndSpacingVariant,
  ...pull
}: DiscoveryListHeaderProps) {
  const { top: safeAreaTop } = useSafeAreaInsets()
  const hasPromotedSeries = promotedSeriesList.length > 0
  const height = getHeaderHeight({
    hasPromotedSeries,
    isSmallerPromoCovers,
    isUpdateFontsAndSpacingVariant,
    safeAreaTop,
  })

  return (
    <Box height={height} marginBottom={16} overflow="hidden">
      {hasPromotedSeries && (
        <PromotedSeries
          key={promotedSeriesList.map(({ id }) => id).join()}
          promotedSeriesList={promotedSeriesList}
          promotedSeriesListIntervalMS={promotedSeriesListIntervalMS || DEFAULT_INTERVAL_MS}
          paddingHorizontal={paddingHorizontal}
          teasersList={teasersList}
          isSmallerPromoCovers={isSmallerPromoCovers}
          isUpdateFontsAndSpacingVariant={isUpdateFontsAndSpacingVariant}
        />
      )}
      <Box
        position="absolute"
        top={getSectionListHeaderContentTop({ safeAreaTop })}
        left={paddingHorizontal}
        right={paddingHorizontal}
        flexDirection="row"
        justifyContent="space-between"
        alignItems="center"
        gap={12}
        pointerEvents="box-none"
      >
        <DevMenuGate>
          <LogoSvg scale={1.8} source="header" />
        </DevMenuGate>
        <EmailVerificationPrompt />
      </Box>
      <PullIndicator {...pull} />
    </Box>
  )
}
