import type { z } from 'zod'
import { listRoutes } from './builder'
import { rootRouter } from './unbundled/root'
import { qnvWebRouter } from './unbundled/web/webRouter'

const routes = [...listRoutes(rootRouter), ...listRoutes(qnvWebRouter)]

/** Don't change existing entries: clients use the names in their code, and installed apps use the paths. */
const declared = `
isq.cast.all GET qnv/isq/cast/
isq.cast.create POST qnv/isq/cast/
isq.cast.getCastInSeries GET qnv/isq/cast/get-cast/:seriesId
isq.cast.update PUT qnv/isq/cast/:castMemberId
isq.cast.upload POST qnv/isq/cast/upload
isq.contentPromotion.getAllPromotedSeries GET qnv/isq/content-promotion/promoted
isq.contentPromotion.setPromotedSeriesListByLanguageAndUserType PUT qnv/isq/content-promotion/language/:language/promoted-for-users/:promotedForUserType/promoted-for-platform/:promotedForPlatformType
isq.episodeMetadata.batchGetEpisodeDurations POST qnv/isq/episode-metadata/batch-get-episode-durations
isq.episodeSplitting.addOrientation POST qnv/isq/episode-splitting/orientation
isq.episodeSplitting.cancelPendingJobs DELETE qnv/isq/episode-splitting/cancel-pending-jobs
isq.episodeSplitting.clearJobs DELETE qnv/isq/episode-splitting/clear-jobs
isq.episodeSplitting.getEpisodeSplittingData GET qnv/isq/episode-splitting/get-episode-splitting-data
isq.episodeSplitting.killJob DELETE qnv/isq/episode-splitting/kill-job
isq.episodeSplitting.retryJob POST qnv/isq/episode-splitting/retry-job
isq.episodeSplitting.saveBranchId POST qnv/isq/episode-splitting/branch-id
isq.episodeSplitting.saveFFmpegFlags POST qnv/isq/episode-splitting/ffmpeg-flags
isq.episodeSplitting.saveOriginalFileName POST qnv/isq/episode-splitting/original-file-name
isq.episodeSplitting.saveSplits POST qnv/isq/episode-splitting/save-splits
isq.episodeSplitting.saveStartingEpisodeNumber POST qnv/isq/episode-splitting/starting-episode-number
isq.episodeSplitting.splitEpisodes POST qnv/isq/episode-splitting/split-episodes
isq.episodes.upsertLocalization POST qnv/isq/episodes/upsert-localization
isq.external.localizationAutomation.getSeries GET qnv/isq/external-services/localization-automation/
isq.external.localizationAutomation.updateSeriesLocalization PATCH qnv/isq/external-services/localization-automation/
isq.external.updateNotificationsContent PATCH qnv/isq/external-services/update-crm-content
isq.forYouAdmin.addStreamId POST qnv/isq/for-you/items/:id/stream-url
isq.forYouAdmin.createForYouItem POST qnv/isq/for-you/items
isq.forYouAdmin.deleteForYouItem DELETE qnv/isq/for-you/items/:id
isq.forYouAdmin.getForYouItems GET qnv/isq/for-you/series/:seriesId
isq.forYouAdmin.getListOfSeriesThatHaveForYouItems GET qnv/isq/for-you/series
isq.puzzleImages.bulkDeactivate POST qnv/isq/puzzle-images/bulk-deactivate
isq.puzzleImages.create POST qnv/isq/puzzle-images/
isq.puzzleImages.deactivate PATCH qnv/isq/puzzle-images/:id/deactivate
isq.puzzleImages.list GET qnv/isq/puzzle-images/
isq.series.addBranchEpisodes POST qnv/isq/series/:seriesId/branches/:branchId/episodes
isq.series.all GET qnv/isq/series/
isq.series.allSeriesWithLocalizations GET qnv/isq/series/with-localizations
isq.series.applyMetadataAbTestWinnerOverrides POST qnv/isq/series/:seriesId/meta-data-ab-tests/distributions/:distributionUid/apply-winner-overrides
isq.series.clearMetadataAbTestControl DELETE qnv/isq/series/:seriesId/meta-data-ab-tests/variants/:variantUid/control
isq.series.createBranch POST qnv/isq/series/:seriesId/branches
isq.series.createEpisode POST qnv/isq/series/:seriesId/branches/:branchId/create-episode-deprecated
isq.series.createMultipleEpisodes POST qnv/isq/series/:seriesId/multiple-episodes
isq.series.createSeries POST qnv/isq/series/
isq.series.deleteBranch DELETE qnv/isq/series/:seriesId/branches/:branchId
isq.series.deleteEpisodeFromBranch DELETE qnv/isq/series/:seriesId/branches/:branchId/episodes/:episodeId
isq.series.deleteEpisodeFromSeries DELETE qnv/isq/series/:seriesId/episodes/:episodeId
isq.series.deprecateBranch PUT qnv/isq/series/:seriesId/branches/:branchId/to/:destinationBranchId
isq.series.deprecatev0Episodes PUT qnv/isq/series/:seriesId/branches/:branchId/deprecate-v0-episodes
isq.series.getAllBranches GET qnv/isq/series/:seriesId/branches
isq.series.getBranchDeprecated GET qnv/isq/series/:seriesId/branches-deprecated/:branchId
isq.series.getBranchEpisodes GET qnv/isq/series/:seriesId/branches/:branchId
isq.series.getBranchUserCounts GET qnv/isq/series/:seriesId/branches/:branchId/user-counts
isq.series.getEpisodeSubtitles GET qnv/isq/series/:seriesId/episodes/:episodeId/subtitles
isq.series.getEpisodes GET qnv/isq/series/:seriesId/episodes
isq.series.getSeries GET qnv/isq/series/:seriesId
isq.series.getVariantTags GET qnv/isq/series/:seriesId/variant-tags
isq.series.overwriteMetadataAbTestVariant PATCH qnv/isq/series/:seriesId/meta-data-ab-tests/variants/:variantUid/deprecate
isq.series.publish PUT qnv/isq/series/:seriesId/publish
isq.series.setBranchEpisodeNumbers PUT qnv/isq/series/:seriesId/branches/:branchId/set-episode-numbers
isq.series.setMetadataAbTestControl PATCH qnv/isq/series/:seriesId/meta-data-ab-tests/variants/:variantUid/control
isq.series.setSeriesDefaultEpisodeNumbers PUT qnv/isq/series/:seriesId/set-default-episode-numbers
isq.series.updateBranch PUT qnv/isq/series/:seriesId/branches/:branchId
isq.series.updateCastInSeries PUT qnv/isq/series/:seriesId/cast
isq.series.updateEpisode PUT qnv/isq/series/:seriesId/episodes/:episodeId
isq.series.updateEpisodeByNumber PUT qnv/isq/series/:seriesId/episodes-by-number/:episodeNumber
isq.series.updateEpisodeSubtitles POST qnv/isq/series/:seriesId/episode-subtitles
isq.series.updateEpisodesPrices PUT qnv/isq/series/:seriesId/branches/:branchId/episodes-prices
isq.series.updateMetadataAbTests PUT qnv/isq/series/:seriesId/meta-data-ab-tests
isq.series.updateMultipleBranches PUT qnv/isq/series/:seriesId/branches
isq.series.updateNotificationsContent PATCH qnv/isq/series/update-crm-content
isq.series.updateSeries PUT qnv/isq/series/:seriesId
isq.series.updateSeriesDistributions PUT qnv/isq/series/:seriesId/branch-distribution
isq.series.updateTagsInSeries PUT qnv/isq/series/:seriesId/tags
isq.series.upsertSeriesLocalization POST qnv/isq/series/:seriesId/localization/:lang
isq.shelves.all GET qnv/isq/shelf/
isq.shelves.create POST qnv/isq/shelf/
isq.shelves.seriesInShelf GET qnv/isq/shelf/:shelfId/series
isq.shelves.setDefaultOrder PUT qnv/isq/shelf/set-default-order
isq.shelves.setSeries PUT qnv/isq/shelf/:shelfId/series
isq.shelves.update PUT qnv/isq/shelf/:shelfId
isq.subtitles.unsplitSubtitles GET qnv/isq/subtitles/unsplit-subtitles
isq.tags.all GET qnv/isq/tags/
isq.tags.create POST qnv/isq/tags/
isq.tags.getSeriesForTag GET qnv/isq/tags/:tagId/series
isq.tags.getTagsInSeries GET qnv/isq/tags/get-tags/:seriesId
isq.tags.update PUT qnv/isq/tags/:tagId
isq.tags.updateSeriesForTag PUT qnv/isq/tags/:tagId/series
isq.tags.upload POST qnv/isq/tags/upload
isq.users.all GET qnv/isq/user/
isq.users.massPush POST qnv/isq/user/mass-push
isq.users.pushNotificationGroups GET qnv/isq/user/push-notification-groups
isq.users.queueStatus GET qnv/isq/user/queue-status
isq.users.scheduledMassPush POST qnv/isq/user/scheduled-mass-push
isq.varnithJobs.createBranchDownloadJobToken POST qnv/isq/varnith-jobs/branch-download
isq.varnithJobs.createRangeDownloadJobToken POST qnv/isq/varnith-jobs/selection-download
persist.session POST persist/session
persist.subscribeToMarketingEmails POST persist/subscribe-to-marketing-emails
persist.wallet POST persist/wallet
track.info POST track/info
unlock.unlock POST unlock/:seriesId/episode/:episodeId
user.setAuth POST user/set-auth
v1.admin.addSeriesEmbeddings POST qnv/v1/admin/series-embeddings/bulk
v1.admin.addUserEmbeddings POST qnv/v1/admin/user-embeddings/bulk
v1.admin.changeEmail POST qnv/v1/admin/change-email
v1.admin.getCoinsFromOtherAccountsOnDevice GET qnv/v1/admin/coins-from-other-accounts
v1.admin.getUserTransferHistory GET qnv/v1/admin/transfer
v1.admin.grantCoins POST qnv/v1/admin/grant-coins
v1.admin.grantCoinsEnMass POST qnv/v1/admin/grant-coins-en-mass
v1.admin.pushNotificationReceipts GET qnv/v1/admin/push-notification-receipts
v1.admin.resetPassword POST qnv/v1/admin/reset-password
v1.admin.seriesBranchMigrationHistory GET qnv/v1/admin/series-branch-migration-history
v1.admin.transferUser POST qnv/v1/admin/transfer
v1.admin.upsertIterableRecommendationNotifications POST qnv/v1/admin/iterable-recommendation-notifications/bulk
v1.admin.upsertSeriesProgress POST qnv/v1/admin/upsert-series-progress
v1.admin.userDevices GET qnv/v1/admin/user-devices
v1.devMenu.unlock POST qnv/v1/dev-menu/unlock
v1.discovery.developerShelves GET qnv/v1/discovery/developer-shelves
v1.discovery.shelves GET qnv/v1/discovery/shelves
v1.featureFlags.getFeatureFlags GET qnv/v1/feature-flags/
v1.forYou.getForYouItemGroups GET qnv/v1/for-you/items
v1.iterableWrapper.pushTrackEvent POST qnv/v1/iterable-wrapper/track-event
v1.iterableWrapper.pushUpdateUserData POST qnv/v1/iterable-wrapper/update-user
v1.iterableWrapper.pushUpdateUsersData POST qnv/v1/iterable-wrapper/update-users
v1.profile.marketingChannelSubscribeStatus GET qnv/v1/profile/marketing-channel-subscribe-status
v1.profile.subscribeToMarketingEmails PATCH qnv/v1/profile/subscribe-to-marketing-emails
v1.profile.wallet GET qnv/v1/profile/wallet
v1.purchase.bonusHistory GET qnv/v1/purchase/bonus-history
v1.purchase.purchaseHistory GET qnv/v1/purchase/purchase-history
v1.recommendations.seriesToSeries GET qnv/v1/recommendations/:seriesId
v1.reward.claimReward POST qnv/v1/rewards/claim
v1.reward.clearRewards POST qnv/v1/rewards/clear
v1.reward.getClaimedRewards GET qnv/v1/rewards/claimed
v1.reward.getRewards GET qnv/v1/rewards
v1.search.prefetchData GET qnv/v1/search/prefetch-data
v1.series.autoUnlockSettings GET qnv/v1/series/auto-unlock-setting
v1.series.details GET qnv/v1/series/:seriesId
v1.series.episode.unlock POST qnv/v1/series/episode/unlock
v1.series.episodes GET qnv/v1/series/episodes
v1.series.progress.all GET qnv/v1/series/progress/all
v1.series.progress.latest GET qnv/v1/series/progress/latest
v1.series.progress.updateEpisode POST qnv/v1/series/progress/update
v1.series.updateAutoUnlock POST qnv/v1/series/update-auto-unlock
v1.seriesMetrics.getShareCount GET qnv/v1/series-metrics/share-count/:seriesId
v1.seriesMetrics.updateMetrics POST qnv/v1/series-metrics/update
v1.unleash.admin.getAllFlagsDetailed GET qnv/v1/unleash/admin/flags/detailed
v1.unleash.admin.getFlags GET qnv/v1/unleash/admin/flags
v1.unleash.admin.getVariant GET qnv/v1/unleash/admin/flags/:flagName/variants
v1.unleashClient.getVariant GET qnv/v1/unleash-client/variants
v1.unleashClient.setVariant POST qnv/v1/unleash-client/append-variant
v1.user.episodesUnlocked GET qnv/v1/user/episodes-unlocked
v1.user.getToken GET qnv/v1/user/get-token
v1.user.getUserFromDevice GET qnv/v1/user/get-user-from-device
v1.user.registerPushToken POST qnv/v1/user/register-push-token
v1.user.saveUserDevice POST qnv/v1/user/save-user-device
v1.user.updateTimezoneOffset POST qnv/v1/user/timezone-offset
v2.discovery.developerShelves GET qnv/v2/discovery/developer-shelves
v2.discovery.shelves GET qnv/v2/discovery/shelves
v2.iterableWrapper.pushTrackEvent POST qnv/v2/iterable-wrapper/track-event
v2.iterableWrapper.pushUpdateUserData POST qnv/v2/iterable-wrapper/update-user
v2.iterableWrapper.pushUpdateUsersData POST qnv/v2/iterable-wrapper/update-users
v2.profile.wallet GET qnv/v2/profile/wallet
v2.reward.claimReward POST qnv/v2/rewards/claim
v2.search.prefetchData GET qnv/v2/search/prefetch-data
v2.search.search GET qnv/v2/search/by-query
v2.series.details GET qnv/v2/series/
v2.series.episode.unlock PUT qnv/v2/series/:seriesId/episode/:episodeId/unlock
v2.series.episodes GET qnv/v2/series/:seriesId/episodes
v2.series.metadata GET qnv/v2/series/:slug/metadata
v2.series.progress.update PUT qnv/v2/series/:seriesId/progress/update
v2.user.getDBUserMetadata GET qnv/v2/user/:userId/
v2.user.registerPushToken POST qnv/v2/user/:userId/register-push-token
v2.user.saveMetadata POST qnv/v2/user/:userId/save-metadata
v2.user.saveUserDevice POST qnv/v2/user/:userId/save-device-device
v2.user.transferCoinsAndProgress POST qnv/v2/user/:userId/transfer-coins-and-progress
v3.discovery.developerShelves GET qnv/v3/discovery/developer-shelves
v3.discovery.shelves GET qnv/v3/discovery/shelves
v3.series.detailsWithEpisode GET qnv/v3/series/:seriesId
v3.series.episode.unlock PUT qnv/v3/series/:seriesId/episode/:episodeId/unlock
v3.series.progress.position.update PUT qnv/v3/series/:seriesId/progress/position/update
v3.series.progress.update PUT qnv/v3/series/:seriesId/progress/update
v3.series.resolveLocale GET qnv/v3/series/:seriesId/resolve-locale/:locale
v3.series.seriesPlaylist GET qnv/v3/series/:seriesId/playlist
v3.series.unlockFullSeriesPlaylist_ROKU_TEMP GET qnv/v3/series/:seriesId/playlist-roku-temp
v3.user.finalizeOnboarding POST qnv/v3/user/finalize-onboarding
v3.user.getClientDbUserMetadata GET qnv/v3/user/client-db-metadata
v3.user.getDBUserMetadata GET qnv/v3/user/db-metadata
v3.user.getFacebookIds GET qnv/v3/user/facebook-ids
v3.user.getGeolocation GET qnv/v3/user/geolocation
v3.user.handleEmailVerification POST qnv/v3/user/handle-email-verification
v3.user.isEmailAvailable POST qnv/v3/user/is-email-available
v3.user.registerPushToken POST qnv/v3/user/register-push-token
v3.user.requestDeletion POST qnv/v3/user/request-deletion
v3.user.saveMetadata POST qnv/v3/user/save-metadata
v3.user.saveUserDevice POST qnv/v3/user/save-device-device
v3.user.signOutUserDevice PATCH qnv/v3/user/sign-out-user-device
v3.user.transferCoinsAndProgress POST qnv/v3/user/transfer-coins-and-progress
v3.user.transferUser POST qnv/v3/user/transfer
v3.user.validateDeviceTime GET qnv/v3/user/validate-device-time
v3.user.verifyEmail GET qnv/v3/user/verify-email
v4.discovery.shelf GET qnv/v4/discovery/shelf
v4.discovery.shelves GET qnv/v4/discovery/shelves
v4.series.episode.unlock PUT qnv/v4/series/:seriesId/episode/:episodeId/unlock
v4.series.progress.startCountdown POST qnv/v4/series/:seriesId/start-countdown
v4.series.seriesPlaylist GET qnv/v4/series/:seriesId/playlist
v5.qr.generateNewSession GET qnv/v5/qr/generate-new-session
v5.qr.generateQRCode GET qnv/v5/qr/generate-qr-code
v5.qr.getSessionStatus GET qnv/v5/qr/get-session-status
v5.qr.markSessionAsSuccessful PUT qnv/v5/qr/mark-session-as-successful
v5.series.episode.unlock PUT qnv/v5/series/:seriesId/episode/:episodeId/unlock
v5.series.migrateToBranch POST qnv/v5/series/:seriesId/migrate-to-branch
v5.series.progress.startCountdown POST qnv/v5/series/:seriesId/start-countdown
webhooks.adjust.install GET qnv/webhooks/adjust-events/install
webhooks.episode.calculateEpisodeDuration POST qnv/webhooks/episode/calculate-duration
webhooks.series.calculateSuccessRate PUT qnv/webhooks/series/calculate-success-rate
`

test('no route has changed its name, method or path', () => {
  const lines = routes.map(({ name, route, path }) => `${name} ${route.method} ${path.replace('/api/', '')}`)

  expect(lines.sort()).toEqual(declared.trim().split('\n'))
})

test('no two routes have the same method and path', () => {
  const patterns = routes.map(({ route, path }) => `${route.method} ${path.replace(/:\w+/g, ':')}`)

  expect(patterns.filter((pattern, index) => patterns.indexOf(pattern) !== index)).toEqual([])
})

test('the schema of each path has exactly its parameters', () => {
  for (const { name, path, route } of routes) {
    const inPath = [...path.matchAll(/:(\w+)/g)].map((match) => match[1])
    const schema = route.pathParams?.() as z.ZodObject | undefined

    expect([name, Object.keys(schema?.shape ?? {}).sort()]).toEqual([name, inPath.sort()])
  }
})
