import { adminLogStore } from './adminLog'
import { castMember, castMemberSeries } from './cast'
import { branch, branchEpisode, episode, episodeLocalization } from './episodes'
import { notificationText, notificationTextSeries } from './notificationTexts'
import { branchMigration, progressResetHistory, seriesProgress } from './progress'
import { pushNotificationGroup, pushNotificationReceipt, visitorPushTokens } from './pushes'
import {
  forYouPageItems,
  iterableRecommendationNotification,
  recommendationSeriesStore,
  recommendationUserStore,
  seriesMetrics,
} from './recommendations'
import { seriesRelations } from './relations'
import { claimedReward, reward, rewardLocalization } from './rewards'
import { series, seriesLocalization } from './series'
import { contentPromotion, seriesShelf, shelf } from './shelves'
import { puzzleImages, streak, streakCheckinLog } from './streaks'
import { tag, tagLocalization, tagSeries } from './tags'
import { qnvUserTransferHistory, user, userDevice } from './users'
import { episodeMetadata, isquelEpisodeSplitting, orientation } from './videoProcessing'
import { bonusPocket, coinsBalance, coinsPurchase, episodeUnlock } from './wallet'

/** All database tables. Don't import this in the app, because it would make the app's bundle larger. */
export const qnvSchema = {
  series,
  seriesLocalization,
  branch,
  episode,
  episodeLocalization,
  branchEpisode,
  castMember,
  castMemberSeries,
  tag,
  tagLocalization,
  tagSeries,
  shelf,
  seriesShelf,
  contentPromotion,
  notificationText,
  notificationTextSeries,
  episodeMetadata,
  isquelEpisodeSplitting,
  seriesMetrics,
  forYouPageItems,
  recommendationSeriesStore,
  recommendationUserStore,
  iterableRecommendationNotification,
  adminLogStore,
  user,
  userDevice,
  qnvUserTransferHistory,
  visitorPushTokens,
  pushNotificationGroup,
  pushNotificationReceipt,
  seriesProgress,
  branchMigration,
  progressResetHistory,
  episodeUnlock,
  coinsBalance,
  coinsPurchase,
  bonusPocket,
  reward,
  rewardLocalization,
  claimedReward,
  streak,
  streakCheckinLog,
  puzzleImages,
  seriesRelations,
  orientation,
}
