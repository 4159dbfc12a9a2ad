import { listRoutes } from './builder'
import { qnvRootRouter } from './root'

const routes = listRoutes(qnvRootRouter)

/** What the app calls: a renamed key breaks its code, a changed path its users' installed versions. */
const called = `
  v1.featureFlags.getFeatureFlags                GET   /v1/feature-flags/
  v1.user.updateTimezoneOffset                   POST  /v1/user/timezone-offset
  v3.user.validateDeviceTime                     GET   /v3/user/validate-device-time
  v1.user.getUserFromDevice                      GET   /v1/user/get-user-from-device
  v1.user.getToken                               GET   /v1/user/get-token
  v3.user.saveUserDevice                         POST  /v3/user/save-device-device
  v3.user.saveMetadata                           POST  /v3/user/save-metadata
  v3.user.getClientDbUserMetadata                GET   /v3/user/client-db-metadata
  v3.user.handleEmailVerification                POST  /v3/user/handle-email-verification
  v3.user.transferUser                           POST  /v3/user/transfer
  v3.user.signOutUserDevice                      PATCH /v3/user/sign-out-user-device
  v3.user.isEmailAvailable                       POST  /v3/user/is-email-available
  v3.user.finalizeOnboarding                     POST  /v3/user/finalize-onboarding
  v4.discovery.shelves                           GET   /v4/discovery/shelves
  v4.discovery.shelf                             GET   /v4/discovery/shelf
  v3.discovery.developerShelves                  GET   /v3/discovery/developer-shelves
  v2.search.prefetchData                         GET   /v2/search/prefetch-data
  v1.recommendations.seriesToSeries              GET   /v1/recommendations/:seriesId
  v1.forYou.getForYouItemGroups                  GET   /v1/for-you/items
  v1.series.details                              GET   /v1/series/:seriesId
  v2.series.details                              GET   /v2/series/
  v2.series.metadata                             GET   /v2/series/:slug/metadata
  v4.series.seriesPlaylist                       GET   /v4/series/:seriesId/playlist
  v3.series.progress.update                      PUT   /v3/series/:seriesId/progress/update
  v3.series.progress.position.update             PUT   /v3/series/:seriesId/progress/position/update
  v2.profile.wallet                              GET   /v2/profile/wallet
  v5.series.episode.unlock                       PUT   /v5/series/:seriesId/episode/:episodeId/unlock
  v5.series.progress.startCountdown              POST  /v5/series/:seriesId/start-countdown
  v1.purchase.purchaseHistory                    GET   /v1/purchase/purchase-history
  v1.purchase.bonusHistory                       GET   /v1/purchase/bonus-history
  v1.user.episodesUnlocked                       GET   /v1/user/episodes-unlocked
  v1.series.autoUnlockSettings                   GET   /v1/series/auto-unlock-setting
  v1.series.updateAutoUnlock                     POST  /v1/series/update-auto-unlock
  v1.reward.getRewards                           GET   /v1/rewards
  v1.reward.claimReward                          POST  /v1/rewards/claim
  v2.reward.claimReward                          POST  /v2/rewards/claim
  v3.user.registerPushToken                      POST  /v3/user/register-push-token
  v1.iterableWrapper.pushTrackEvent              POST  /v1/iterable-wrapper/track-event
  v2.iterableWrapper.pushUpdateUserData          POST  /v2/iterable-wrapper/update-user
  v1.profile.subscribeToMarketingEmails          PATCH /v1/profile/subscribe-to-marketing-emails
  v1.profile.marketingChannelSubscribeStatus     GET   /v1/profile/marketing-channel-subscribe-status
  v3.user.getGeolocation                         GET   /v3/user/geolocation
  v3.user.getFacebookIds                         GET   /v3/user/facebook-ids
  v1.devMenu.unlock                              POST  /v1/dev-menu/unlock
  v1.reward.clearRewards                         POST  /v1/rewards/clear
  v1.unleash.admin.getFlags                      GET   /v1/unleash/admin/flags
  v1.unleash.admin.getVariant                    GET   /v1/unleash/admin/flags/:flagName/variants
  v5.series.migrateToBranch                      POST  /v5/series/:seriesId/migrate-to-branch
`
  .trim()
  .split('\n')
  .map((line) => line.trim().split(/\s+/) as [string, string, string])

test.each(called)('%s is %s %s', (name, method, path) => {
  const mounted = routes.find((route) => route.name === name)

  expect([mounted?.route.method, mounted?.path]).toEqual([method, `/api/qnv${path}`])
})

test('no two routes share method and path, whatever their parameters are called', () => {
  const places = routes.map(({ route, path }) => `${route.method} ${path.replace(/:\w+/g, ':')}`)

  expect(places.filter((place, index) => places.indexOf(place) !== index)).toEqual([])
})

test('each parameter of a path has its schema, and no schema names another', () => {
  for (const { name, path, route } of routes) {
    const inPath = [...path.matchAll(/:(\w+)/g)].map((match) => match[1])
    const values = Object.fromEntries(
      inPath.map((parameter) => [parameter, parameter === 'locale' ? 'en' : '1']),
    )
    const read = route.pathParams?.().parse(values) ?? {}

    expect([name, Object.keys(read as object).sort()]).toEqual([name, inPath.sort()])
  }
})
