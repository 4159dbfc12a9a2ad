import { router } from 'expo-router'
import { useCallback, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { getStoryData } from '@/modules/attribution'
import { replaceOnboardingWithHome } from '@/modules/deepLinks'
import { openPlayer } from '@/modules/series'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { finalizeOnboarding } from '../finalizeOnboarding'
import { useNextScreen } from '../nextScreen'

/**
 * Finishes onboarding early for a viewer who installed the app because of an advertised series, and opens that series.
 */
async function openAdvertisedSeries(slug: string) {
  const series = await getStoryData(slug)
  localStorage.remove('adjustAttributionSeriesSlug')
  void store.dispatch(finalizeOnboarding())
  replaceOnboardingWithHome()
  if (series) openPlayer(series, 'adjust-callback')
}

export function useOnboardingNavigation() {
  const [isLoading, setIsLoading] = useState(false)
  const { payload } = useSafeABTest('testOnboardingNotificationsPrompt')
  const nextScreen = useNextScreen({ isNotificationsScreenDue: payload?.showNotificationsScreen === true })

  const handleContinue = useCallback(async () => {
    setIsLoading(true)
    try {
      const slug = localStorage.get('adjustAttributionSeriesSlug')
      trackInfo('intro_screen-clicked-continue', { adjustAttributionSeriesSlug: slug })
      if (slug) await openAdvertisedSeries(slug)
      else router.replace(nextScreen)
    } catch {
      router.replace('/onboarding/genre-selection')
    } finally {
      setIsLoading(false)
    }
  }, [nextScreen])

  return { handleContinue, isLoading }
}
