import { router, useNavigation, usePathname } from 'expo-router'
import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react'
import { AppState, StyleSheet } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { BottomSheet } from '@/components/BottomSheet'
import { BoxStack } from '@/components/BoxStack'
import { Picture } from '@/components/Picture'
import { openPlayer, PlayButton, useSeriesDetails } from '@/modules/series'
import { RecommendationContent } from './RecommendationContent'

const SHORTEST_COUNTDOWN = 300

interface RecommendationScreenProps {
  seriesId: number
  /** The series starts by itself after this many ms. */
  countdown: number
  /** Closing also leaves the player of the series that has ended. */
  doubleBackOnClose?: boolean
  source?: string
}

/** What to watch after a series: it starts by itself unless the viewer has other plans. */
export function RecommendationScreen({
  seriesId,
  countdown,
  doubleBackOnClose = false,
  source,
}: RecommendationScreenProps) {
  const { seriesDetails, isBusy } = useSeriesDetails(seriesId)
  const leave = useLeave(doubleBackOnClose ? 2 : 1)
  const isInBackground = useIsInBackground()
  // Another screen over this one stops the countdown, or another app; on the return it starts from the beginning.
  const isShown = usePathname() === '/recommendation' && !isInBackground

  useEffect(() => {
    if (!seriesDetails) return
    trackInfo('recommendation_screen-shown', { seriesId, seriesTitle: seriesDetails.title, source })
  }, [seriesId, seriesDetails, source])

  const isClosed = useRef(false)
  function close() {
    if (isClosed.current) return false
    isClosed.current = true
    trackInfo('recommendation_screen-closed', { seriesId, seriesTitle: seriesDetails?.title ?? '' })
    leave()
    return true
  }

  function play() {
    if (!seriesDetails) {
      const report = { name: 'RecommendationScreen.missingSeriesDetails', error: 'Missing series details' }
      sendErrorToSentry({ ...report, context: { extra: { seriesId } } })
      return
    }
    if (!close()) return
    openPlayer(seriesDetails, 'recommendation_screen')
  }

  const playByItself = useEffectEvent(play)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the viewer gets the full time to read the details
  useEffect(() => {
    if (!isShown) return
    const timer = setTimeout(() => playByItself(), Math.max(countdown, SHORTEST_COUNTDOWN))
    return () => clearTimeout(timer)
  }, [isShown, countdown, seriesDetails])

  // Removed and not closed: only the viewer closes the sheet, which leads back.
  if (!isShown) return null
  return (
    <>
      <Picture
        source={seriesDetails?.coverUrl || undefined}
        blurRadius={24}
        transition={400}
        style={StyleSheet.absoluteFill}
      />
      <BottomSheet afterClose={close}>
        <BoxStack space="md">
          <RecommendationContent seriesDetails={seriesDetails} isBusy={isBusy} />
          <PlayButton onPress={play} countdown={countdown} />
        </BoxStack>
      </BottomSheet>
    </>
  )
}

const useIsInBackground = () =>
  useSyncExternalStore(
    (tell) => {
      const subscription = AppState.addEventListener('change', tell)
      return () => subscription.remove()
    },
    () => AppState.currentState === 'background',
  )

/** Goes back so many screens, and home when there are fewer. */
function useLeave(count: number) {
  const navigation = useNavigation()
  return () => {
    const beneath = navigation.getState()?.index ?? 0
    if (beneath >= count) {
      router.dismiss(count)
      return
    }
    if (beneath > 0) router.dismissAll()
    router.replace('/(tabs)')
  }
}
