import { router, useNavigation, usePathname } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'
import { StyleSheet } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { BottomSheet } from '@/components/BottomSheet'
import { BoxStack } from '@/components/BoxStack'
import { Picture } from '@/components/Picture'
import { useIsInBackground } from '@/components/useIsInBackground'
import { openPlayer, PlayButton, useSeriesDetails } from '@/modules/series'
import { RecommendationContent } from './RecommendationContent'

const MIN_COUNTDOWN_MS = 300

interface RecommendationScreenProps {
  seriesId: number
  /** Time in ms after which the series starts automatically. */
  countdown: number
  /** True if closing this sheet also closes the player of the finished series, which is behind it. */
  doubleBackOnClose?: boolean
  source?: string
}

/**
 * Recommends another series after the viewer has finished one. Starts the recommended series automatically after a
 * countdown.
 */
export function RecommendationScreen({
  seriesId,
  countdown,
  doubleBackOnClose = false,
  source,
}: RecommendationScreenProps) {
  const { seriesDetails, isBusy } = useSeriesDetails(seriesId)
  const leave = useLeave(doubleBackOnClose ? 2 : 1)
  const isInBackground = useIsInBackground()
  // The countdown stops while another screen or app is in front, and restarts when the viewer returns.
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

  const autoplay = useEffectEvent(play)
  // biome-ignore lint/correctness/useExhaustiveDependencies: restarts once the details have loaded, so that there is time to read them
  useEffect(() => {
    if (!isShown) return
    const timer = setTimeout(() => autoplay(), Math.max(countdown, MIN_COUNTDOWN_MS))
    return () => clearTimeout(timer)
  }, [isShown, countdown, seriesDetails])

  // Unmount the sheet instead of closing it, because closing it calls `afterClose`, which navigates back.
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

/** Returns a function that goes back by `count` screens, or to the home screen if there are fewer. */
function useLeave(count: number) {
  const navigation = useNavigation()
  return () => {
    const previousScreens = navigation.getState()?.index ?? 0
    if (previousScreens >= count) {
      router.dismiss(count)
      return
    }
    if (previousScreens > 0) router.dismissAll()
    router.replace('/(tabs)')
  }
}
