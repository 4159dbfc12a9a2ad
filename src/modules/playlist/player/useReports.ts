import { useEffect, useEffectEvent } from 'react'
import { performanceLogging } from '@/analytics/performanceLogging'
import { createThrottle } from '@/state/throttle'
import type { Playback, PlaybackInfo } from '../playback'
import { ONE_SECOND } from './constants'

interface Reports {
  playback: Playback
  /** The episode is in view and has a stream. */
  isActive: boolean
  loadMetadata: { seriesSlug: string; seriesId: number; episodeNumber: number }
  onUpdateProgress: (positionMillis: number) => void
  onUpdatePosition: (info: PlaybackInfo) => void
}

const PROGRESS_DELAY = 250
const POSITION_INTERVAL = 5 * ONE_SECOND

/** Tells where the viewer is: soon after the episode came into view, and whenever it starts or stops. */
export function useReports({ playback, isActive, loadMetadata, ...props }: Reports) {
  const onUpdateProgress = useEffectEvent(props.onUpdateProgress)
  const onUpdatePosition = useEffectEvent(props.onUpdatePosition)
  const logLoadTime = useEffectEvent((loadTime: number) =>
    performanceLogging.logEpisodeLoadTime({ loadTime, metadata: loadMetadata }),
  )

  useEffect(() => {
    if (!isActive) return
    const { positionMillis } = playback.get()
    const timer = setTimeout(() => onUpdateProgress(positionMillis), PROGRESS_DELAY)
    return () => clearTimeout(timer)
  }, [isActive, playback])

  useEffect(() => {
    if (!isActive) return
    // The position is read when the report goes out, which may be seconds after its cause.
    const report = createThrottle(() => onUpdatePosition(playback.get()), POSITION_INTERVAL)
    report.call()
    const stopWatching = watchPlaying(playback, report.call)
    return () => {
      stopWatching()
      report.drop()
    }
  }, [isActive, playback])

  useEffect(() => {
    if (!isActive) return
    const start = performance.now()
    const stopWatching = watchPlaying(playback, () => {
      stopWatching()
      logLoadTime(performance.now() - start)
    })
    return stopWatching
  }, [isActive, playback])
}

function watchPlaying({ get, subscribe }: Playback, onChange: () => void) {
  let { isPlaying } = get()
  return subscribe(() => {
    if (get().isPlaying === isPlaying) return
    isPlaying = get().isPlaying
    onChange()
  })
}
