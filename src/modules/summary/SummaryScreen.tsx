import { router } from 'expo-router'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { playlistQuery } from '@/client/playlistQuery'
import { queryClient } from '@/client/serviceClient'
import { BottomSheet } from '@/components/BottomSheet'
import { BoxStack } from '@/components/BoxStack'
import { closeScreen } from '@/components/closeScreen'
import { useOnBack } from '@/components/useOnBack'
import { EpisodePreloader } from '@/modules/playlist'
import { openPlayer, PlayButton, SummaryContent, useSeriesDetails } from '@/modules/series'
import { useUser } from '@/state/hooks'

/** The series starts while the button's fill is about to reach its end. */
const HEAD_START = 300

interface SummaryScreenProps {
  seriesId: number
  /** The series starts by itself after this many ms. */
  countdown?: number
  /** Closing also leaves the screen beneath. */
  doubleBackOnClose?: boolean
}

export function SummaryScreen({ seriesId, countdown, doubleBackOnClose = false }: SummaryScreenProps) {
  const { seriesDetails, isBusy } = useSeriesDetails(seriesId)
  const { title = '' } = seriesDetails ?? {}

  const { userId } = useUser()
  // "Play" is likely next: the player then starts without asking.
  useEffect(() => {
    if (userId) void queryClient.prefetchQuery(playlistQuery({ userId, seriesId }))
  }, [userId, seriesId])
  // Its clip comes after what the viewer looks at.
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
  function endOnce() {
    if (isClosed.current) return false
    isClosed.current = true
    trackInfo('summary_screen-closed', { seriesId, seriesTitle: title })
    return true
  }
  useOnBack(endOnce)

  function close() {
    if (!endOnce()) return false
    const hasScreenBeneath = router.canGoBack()
    closeScreen()
    if (doubleBackOnClose && hasScreenBeneath) router.back()
    return true
  }

  function play() {
    if (!close()) return
    openPlayer(seriesDetails ?? { id: seriesId }, 'summary_screen')
  }

  const playByItself = useEffectEvent(play)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the viewer gets the full time to read the details
  useEffect(() => {
    if (!countdown) return
    const timer = setTimeout(() => playByItself(), countdown - HEAD_START)
    return () => clearTimeout(timer)
  }, [countdown, seriesDetails])

  return (
    <BottomSheet afterClose={close}>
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
