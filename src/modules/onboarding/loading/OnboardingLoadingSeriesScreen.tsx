import { useQuery } from '@tanstack/react-query'
import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'
import { isTablet } from '@/client/cachedDeviceInfo'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { shelvesQuery } from '@/modules/discovery'
import { EpisodePreloader } from '@/modules/playlist'
import { useAppSelector, useUser } from '@/state/hooks'
import { isAndroid } from '@/state/platformFacts'
import { selectDiscoveryShownCount } from '@/state/slices/persistedLocalDataSlice'
import { useTranslation } from '@/texts/useTranslation'
import { FirefliesLoader } from './fireflies/FirefliesLoader'
import { findFirstSeries, getSlugParts } from './firstSeries'
import { handOff } from './handOff'
import { prepareSeries } from './prepareSeries'

/** Duration of the loading animation. The next screen opens when it ends. */
const LOADER_MS = 6000
/** If the shelves haven't loaded after this time, the home screen opens instead of a series. */
const SHELVES_TIMEOUT_MS = 20_000

export function OnboardingLoadingSeriesScreen() {
  const { t } = useTranslation()
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const genreSelected = useAppSelector((state) => state.onboarding.genreSelected)
  const { payload } = useSafeABTest('testOnboardingV2')
  const discoveryShownCount = useAppSelector(selectDiscoveryShownCount)
  // Without the genre, because these shelves were prefetched at launch, before the viewer chose one.
  const { data, isFetchedAfterMount } = useQuery(
    shelvesQuery({ userId, language, genreSelected: undefined, discoveryShownCount }),
  )
  const hasResponse = data !== undefined || isFetchedAfterMount

  const series = findFirstSeries(data?.body.shelves ?? [], getSlugParts(genreSelected, payload?.genres))
  const seriesId = series?.id
  useEffect(() => {
    if (seriesId !== undefined) void prepareSeries({ userId, seriesId })
  }, [userId, seriesId])

  const prepareHandOff = useEffectEvent(() => {
    const shouldShowSummary = payload?.shouldShowSummary === true
    return () => handOff({ series, genreSelected, language, shouldShowSummary })
  })

  // If a link has opened another screen on top of this one, wait until the viewer returns. `router.replace` would
  // replace the other screen.
  const isFocused = useIsFocused()
  useEffect(() => {
    if (!isFocused) return
    const timer = setTimeout(prepareHandOff(), hasResponse ? LOADER_MS : SHELVES_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [hasResponse, isFocused])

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
