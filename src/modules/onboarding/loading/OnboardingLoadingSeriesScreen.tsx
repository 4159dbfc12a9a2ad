import { useQuery } from '@tanstack/react-query'
import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { shelvesQuery } from '@/modules/discovery'
import { EpisodePreloader } from '@/modules/playlist'
import { useAppSelector, useUser } from '@/state/hooks'
import { isAndroid } from '@/state/platformFacts'
import { useTranslation } from '@/texts/useTranslation'
import { isTablet } from '../deviceShape'
import { FirefliesLoader } from './fireflies/FirefliesLoader'
import { findFirstSeries, getSlugParts } from './firstSeries'
import { handOff } from './handOff'
import { prepareSeries } from './prepareSeries'

/** As long as the loader's three steps take. */
const WAIT_MS = 6000
/** Then the viewer goes on to the tabs, which ask again by themselves. */
const LONGEST_WAIT_MS = 20_000

export function OnboardingLoadingSeriesScreen() {
  const { t } = useTranslation()
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const genreSelected = useAppSelector((state) => state.onboarding.genreSelected)
  const { payload } = useSafeABTest('testOnboardingV2')
  const { data, isPending } = useQuery(shelvesQuery({ userId, language, isBeforeGenre: true }))

  const series = findFirstSeries(data?.body.shelves ?? [], getSlugParts(genreSelected, payload?.genres))
  const seriesId = series?.id
  useEffect(() => {
    if (seriesId !== undefined) void prepareSeries({ userId, seriesId })
  }, [userId, seriesId])

  const prepareHandOff = useEffectEvent(() => {
    const shouldShowSummary = payload?.shouldShowSummary === true
    return () => handOff({ series, genreSelected, language, shouldShowSummary })
  })

  // What a link has opened over this screen would be replaced in its place.
  const isInView = useIsFocused()
  useEffect(() => {
    if (!isInView) return
    const timer = setTimeout(prepareHandOff(), isPending ? LONGEST_WAIT_MS : WAIT_MS)
    return () => clearTimeout(timer)
  }, [isPending, isInView])

  return (
    <Box flex={1} backgroundColor={colors.dark.backgroundAlt.primary}>
      {seriesId !== undefined && <EpisodePreloader key={userId} seriesId={seriesId} />}
      <FirefliesLoader
        fireflyColor={colors.dark.accent.primary}
        textColor={colors.dark.white}
        iconColor={colors.dark.accent.pink}
        titleTranslation={t(`onboarding:loading_browsing_${isTablet ? '' : 'mobile_'}v2`)}
        loaderBulletpointsTranslations={([1, 2, 3] as const).map((step) =>
          t(`onboarding:loading_text${step}`),
        )}
        titleFontSize={18}
        stepsFontSize={15}
        autoWidth={isAndroid}
      />
    </Box>
  )
}
