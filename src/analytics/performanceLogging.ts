import { JS_ENGINE_STARTUP_TIME } from '@/platform/launch/startStamp'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { trackInfo } from './trackInfo'

type EpisodeLoad = {
  /** The time in ms from when the episode appears until it plays. */
  loadTime: number
  metadata: { seriesSlug: string; seriesId: number; episodeNumber: number }
}

let startupTimeLogSent = false
/** Set when the viewer opens a series, and removed when an episode plays. */
let playlistNavigation: { source: string; startTime: number } | undefined

function logPerformanceEvent(name: string, payload: object) {
  const { network, session } = store.getState()
  trackInfo(`perf-${name}`, { ...payload, network, isFreshInstall: session.isFreshInstall })
}

export const performanceLogging = {
  logPerformanceEvent,

  /** Called by the first screen. Only the first call after a launch has an effect. */
  logAppStartupTime({ landingScreen }: { landingScreen: 'discovery' | 'onboarding-intro' }) {
    if (startupTimeLogSent || !store.getState().session.isAppReady) return
    startupTimeLogSent = true
    const launchTime = performance.now() - JS_ENGINE_STARTUP_TIME
    logPerformanceEvent('app-startup-time', { landingScreen, launchTime })
    localStorage.save('isFreshInstallPersisted', false)
  },

  setPlaylistNavigationStart(source: string) {
    playlistNavigation = { source, startTime: performance.now() }
  },

  /**
   * Logs how long an episode took to load. For the first episode of a series, this includes the time since the viewer
   * opened the series.
   */
  logEpisodeLoadTime({ loadTime, metadata }: EpisodeLoad) {
    if (!playlistNavigation) {
      logPerformanceEvent('episode-load-time', { ...metadata, loadTime })
      return
    }
    const { source, startTime } = playlistNavigation
    playlistNavigation = undefined
    const total = performance.now() - startTime
    logPerformanceEvent('series-nav-to-episode-start-time', {
      ...metadata,
      source,
      loadTime: total,
      episodeLoadTime: loadTime,
      navigationLoadTime: total - loadTime,
    })
  },
}
