import { router } from 'expo-router'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { playlistQuery } from '@/client/playlistQuery'
import { queryClient } from '@/client/queryClient'
import { BottomSheet } from '@/components/BottomSheet'
import { BoxStack } from '@/components/BoxStack'
import { closeScreen } from '@/components/closeScreen'
import { useOnBack } from '@/components/useOnBack'
import { EpisodePreloader } from '@/modules/playlist'
import { openPlayer, PlayButton, SummaryContent, useSeriesDetails } from '@/modules/series'
import { useUser } from '@/state/hooks'

/** Time between the opening of the player and the end of the countdown on the play button. */
const EARLY_START_MS = 300

interface SummaryScreenProps {
  seriesId: number
  /** Time in ms after which the series starts automatically. */
  countdown?: number
  /** True if closing this sheet also closes the screen behind it. */
  doubleBackOnClose?: boolean
}

export function SummaryScreen({ seriesId, countdown, doubleBackOnClose = false }: SummaryScreenProps) {
  const { seriesDetails, isBusy } = useSeriesDetails(seriesId)

  const { userId } = useUser()
  // Prefetch the episodes, because the viewer will probably press "Play" next.
  useEffect(() => {
    if (userId) void queryClient.prefetchQuery(playlistQuery({ userId, seriesId }))
  }, [userId, seriesId])
  // Load the first episode's clip after the cover, because the viewer sees the cover first.
  const [isCoverLoaded, setIsCoverLoaded] = useState(false)

  useEffect(() => {
    if (!seriesDetails) return
    trackInfo('summary_screen-shown', {
      seriesId,
      seriesTitle: seriesDetails.title,
      metadataTestVariantId: seriesDetails.metadataTestVariantId,
      metadataTestVariantName: seriesDetails.metadataTestVariantName,
    })
  }, [seriesId, seriesDetails])

  const isClosed = useRef(false)
  /** Only the first call has an effect, because `goBack` also triggers `useOnBack`. */
  function leave(navigate?: () => void) {
    if (isClosed.current) return
    isClosed.current = true
    trackInfo('summary_screen-closed', { seriesId, seriesTitle: seriesDetails?.title ?? '' })
    navigate?.()
  }
  useOnBack(() => leave())

  function goBack() {
    const hasPreviousScreen = router.canGoBack()
    closeScreen()
    if (doubleBackOnClose && hasPreviousScreen) router.back()
  }

  function play() {
    leave(() => {
      goBack()
      openPlayer(seriesDetails ?? { id: seriesId }, 'summary_screen')
    })
  }

  const autoplay = useEffectEvent(play)
  // biome-ignore lint/correctness/useExhaustiveDependencies: restarts once the details have loaded, so that there is time to read them
  useEffect(() => {
    if (!countdown) return
    const timer = setTimeout(() => autoplay(), countdown - EARLY_START_MS)
    return () => clearTimeout(timer)
  }, [countdown, seriesDetails])

  return (
    <BottomSheet afterClose={() => leave(goBack)}>
      {isCoverLoaded && <EpisodePreloader key={userId} seriesId={seriesId} />}
      <BoxStack space="md">
        <SummaryContent
          seriesDetails={seriesDetails}
          isBusy={isBusy}
          onCoverLoadEnd={() => setIsCoverLoaded(true)}
        />
        <PlayButton onPress={play} countdown={countdown} />
      </BoxStack>
    </BottomSheet>
  )
}
