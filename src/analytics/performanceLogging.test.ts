import { finalizeAppStartup } from '@/state/slices/sessionSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { performanceLogging } from './performanceLogging'
import { trackInfo } from './trackInfo'

jest.mock('./trackInfo')
const tracked = jest.mocked(trackInfo)

beforeEach(() => jest.clearAllMocks())

it('logs the startup time once, when the app is ready', () => {
  performanceLogging.logAppStartupTime({ landingScreen: 'discovery' })
  expect(tracked).not.toHaveBeenCalled()

  store.dispatch(finalizeAppStartup({ isAppReady: true, shouldShowOnboarding: true }))
  performanceLogging.logAppStartupTime({ landingScreen: 'onboarding-intro' })
  performanceLogging.logAppStartupTime({ landingScreen: 'discovery' })
  expect(tracked.mock.calls).toEqual([
    [
      'perf-app-startup-time',
      {
        landingScreen: 'onboarding-intro',
        launchTime: expect.any(Number),
        isFreshInstall: true,
        network: { isConnected: true, isInternetReachable: true, details: null },
      },
    ],
  ])
  expect(localStorage.get('isFreshInstallPersisted')).toBe(false)
})

it('splits the time until the first episode of a series plays, and logs only the load time of later ones', () => {
  const metadata = { seriesSlug: 'a-series', seriesId: 7, episodeNumber: 1 }
  const clock = jest.spyOn(performance, 'now')
  clock.mockReturnValue(1000)
  performanceLogging.setPlaylistNavigationStart('shelf')
  clock.mockReturnValue(1900)
  performanceLogging.logEpisodeLoadTime({ loadTime: 600, metadata })
  performanceLogging.logEpisodeLoadTime({ loadTime: 50, metadata: { ...metadata, episodeNumber: 2 } })
  expect(tracked.mock.calls).toMatchObject([
    [
      'perf-series-nav-to-episode-start-time',
      { ...metadata, source: 'shelf', loadTime: 900, episodeLoadTime: 600, navigationLoadTime: 300 },
    ],
    ['perf-episode-load-time', { seriesId: 7, episodeNumber: 2, loadTime: 50 }],
  ])
})
