import { useEffect, useEffectEvent } from 'react'
import { AppState } from 'react-native'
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
    // Whoever leaves the app may not come back to this run.
    const leaving = AppState.addEventListener('change', (appState) => {
      if (appState === 'background') onUpdatePosition(playback.get())
    })
    return () => {
      leaving.remove()
      stopWatching()
      report.drop()
    }
  }, [isActive, playback])

  useEffect(() => {
    if (!isActive) return
    const start = performance.now()
    let isLogged = false
    return watchPlaying(playback, () => {
      if (!isLogged) logLoadTime(performance.now() - start)
      isLogged = true
    })
  }, [isActive, playback])
}

/** Also tells of a clip that plays already. */
function watchPlaying({ get, subscribe }: Playback, onChange: () => void) {
  let wasPlaying = false
  function compare() {
    const { isPlaying } = get()
    if (isPlaying === wasPlaying) return
    wasPlaying = isPlaying
    onChange()
  }
  compare()
  return subscribe(compare)
}
