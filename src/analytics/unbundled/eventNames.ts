import { AppEventName } from '../eventNames'

/** All event names of the analytics service. Don't correct misspelled names: the service uses the same spelling. */

export const AdjustEventName = {
  Adjust: 'Adjust',
  AdjustAttributionReceived: 'Adjust attribution received',
  AdjustAttributionReceivedListener: 'Adjust attribution received in listener',
  AdjustAttributionReceivedListenerGotAdIdfa: 'Adjust attribution received in Listener and got AdIdfa',
  AttributionServiceReceiveAdjustAttribution: 'Adjust attribution received in AttributionService',
  AttributionServiceCombinedAttribution: 'Adjust got combined attributions in AttributionService',
  GotFinalAdjustAttributionObject: 'Adjust got final attribution object',
  AdjustDeferredDeepLinkReceived: 'Adjust Deferred Deep Link Received',
  AdjustStart: 'Adjust Attribution Start',
  AdjustStoryIdFound: 'Adjust Story Id Found',
  AdjustStoryRedirect: 'Adjust Story Redirect',
  AdjustDebugAttribution: 'Adjust Debug Attribution',
  AdjustCallbackCompleted: 'Adjust Attribution Completed',
  AdjustTimeout: 'Adjust Timed Out',
  AdjustEventTrackingFailedCallback: 'Adjust event tracking failed callback',
  AdjustSessionTrackingSucceededCallback: 'Adjust session tracking succeeded callback',
  ConversionValueUpdatedCallbackRecveived: 'Conversion value updated callback recveived',
} as const

export const AttributionEventName = {
  IDFA: 'IDFA',
  Start: 'Attribution Start',
  Complete: 'Attribution Complete',
  Timeout: 'Attribution Timed Out',
} as const

export const BranchEventName = {
  Branch: 'Branch',
  BranchFriendModalOpen: 'Branch friend modal open',
  BranchLinkWasTriggered: 'Branch Link Was Triggered',
  BranchModalWithShopifyLinkOpened: 'Branch modal with Shopify link opened',
  ReferralLinkCreated: 'Referral link created',
  ReferralLinkUsedForFirstInstall: 'Referral link used for first install',
  SetInvitationMarkFromBranch: 'BRANCH: Set invitation user mark',
} as const

export const CountdownEventName = {
  CountdownErrorMount: 'CountdownError: On mount',
  CountdownErrorOnSkip: 'CountdownError: On skip button pressed',
  CountdownErrorOnSkipTimer: 'CountdownError: Try to skip timer',
  CountdownErrorOnTryToUnlock: 'CountdownError: Try to unlock on countdown reach',
  CountdownErrorOnTryToUnlockAudiobook: 'CountdownError: Try to unlock on countdown reach audiobook',
  CountdownScreenNavigationParams: 'Countdown Screen Navigation Params',
  CountdownScreenReached: 'Countdown Screen Reached',
  CountdownScreenReachedCountChanged: 'Countdown Screen Reached Count Changed',
} as const

export const DeeplinkEventName = {
  DeeplinkReceived: 'Deeplink Received',
  DeeplinkOpenSeriesQueued: 'Adjust Deeplink Open Series Enqueued',
  DeeplinkInterruptedForAd: 'Adjust Deeplink Open Series Interrupted for Ad',
  DeeplinkOpenSeriesAbortForPromotedStory: 'Adjust Deeplink Open Series Aborted for Promoted Story',
  DeeplinkOpenSeriesShowingLoadingScreen: 'Adjust Deeplink Open Series Showing Loading Screen',
  DeeplinkOpenSeriesNavigationError: 'Adjust Deeplink Navigation Error',
} as const

export const FacebookEventName = {
  FbMobileCompleteRegistration: 'fb_mobile_complete_registration',
} as const

export const MiscellaneousEventName = {
  Unknown: 'Unknown Event',
  Exception: AppEventName.Exception,
  BatchDispatch: AppEventName.BatchDispatch,
} as const

export const NotificationEventName = {
  PushNotificationStatus: 'PushNotification popup status response',
  PushNotificationReceived: 'Push notification received',
  PushNotificationOpened: 'Push notification opened',
} as const

export const UnlockEventName = {
  TryToUnlockEpisodeInOffline: 'UnlockNextEpisode: Try to unlock episode in offline: Client',
  TryToUnlockEpisode: 'UnlockNextEpisode: Try to unlock episode: Client',
  UnlockEpisodeAnswer: 'UnlockNextEpisode: Try to unlock episode answer: Client',
  UnlockServicePrepareUnlockData: 'UnlockService: tryUnlockNextEpisode function result',
  TryToUnlockEpisodeUpdateLockData: 'UnlockNextEpisode: Try to unlock episode update lock data: Client',
  GoToNextEpisode: 'UnlockNextEpisode: Go to next episode: Client',
  EpisodeNotUnlocked: 'UnlockNextEpisode: Episode not unlocked: Client',
  TryToUnlockEpisodeFailed: 'UnlockNextEpisode: Try to unlock episode failed: Client,',
} as const

/**
 * Events that the app doesn't send, and whose names aren't decided yet. Until then, each name consists of the words of
 * its key.
 */
const unsentKeys = [
  'DiscoveryPage',
  'SignIn',
  'OpenContentFromSidebar',
  'LoginError',
  'LoadOfflineEpisode',
  'OfflineOpenModal',
  'StartDownloadMultipleEpisodes',
  'OfflineOnActionSheetOptionSelected',
  'OfflineUIStoreMount',
  'OfflineUIStoreUnMount',
  'OfflineDownloadEpisodeClicked',
  'OfflineEpisodesForDownload',
  'OfflineClickDownloadWholeSeasonPressed',
  'OfflineStartDownloadWholeSeason',
  'OfflineSpendPointsForUnlockAmount',
  'OfflineSpendPointsForUnlockAnswer',
  'OfflineSpendPointsForUnlockError',
  'OfflineRemoveEpisodes',
  'OfflineUnlockForWholeSeason',
  'UserPaidActionDone',
  'UserOfferedFreeChaptersCampaign',
  'InvalidSeriesId',
  'StartSimplifiedOnboardingFlow',
  'SelectOptionAndFinishOnboarding',
  'OnFlowStepChange',
  'GenrePickerModalShown',
  'AgeCheckModalShown',
  'AgeCheckModalDismissed',
  'AgeCheckModalButtonPressed',
  'ImmersiveStoryPopupShown',
  'ImmersiveStoryPopupAnswer',
  'ImmersiveStoryPopupExcludedStoryCheckTriggered',
  'NotificationPermissionScreenShown',
  'ImmersiveStoryPopupRedesignVariantShown',
  'SecondBookRecommendationShown',
  'ImmersiveAllSoundsClickToMute',
  'ImmersiveAllSoundsClickToUnmute',
  'ImmersiveEffectsToggleMute',
  'ImmersiveEffectsToggleUnmute',
  'ImmersiveMusicToggleMute',
  'ImmersiveMusicToggleUnmute',
] as const

const inWords = (key: string) => key.replace(/([a-z])(?=[A-Z])|([A-Z])(?=[A-Z][a-z])/g, '$& ')

export const UnsortedEventName = {
  ...(Object.fromEntries(unsentKeys.map((key) => [key, inWords(key)])) as Record<
    (typeof unsentKeys)[number],
    string
  >),
  Branch: BranchEventName.Branch,
  ImmersiveSettingsDisplayed: 'Immersive: settings have been displayed',
  ProseParagraphShown: AppEventName.ProseParagraphShown,
  ConvertAnonUserCredential: AppEventName.ConvertAnonUserCredential,
  LinkWithCredential: AppEventName.LinkWithCredential,
  RefreshesTheCurrentUser: AppEventName.RefreshesTheCurrentUser,
  UserExposedToABTest: AppEventName.UserExposedToABTest,
} as const

export const VoiceSelectionEventName = {
  VoiceSelectionDisplayed: 'VoiceSelection Button Displayed',
  VoicePopupOpened: 'VoiceSelection Popup Opened',
  VoiceSelectionVoiceChanged: 'VoiceSelection Voice Changed',
  DefaultVoiceSelection: 'Default voice selection',
} as const

export const TrackingEventName = {
  ...AdjustEventName,
  ...AttributionEventName,
  ...BranchEventName,
  ...CountdownEventName,
  ...DeeplinkEventName,
  ...FacebookEventName,
  ...MiscellaneousEventName,
  ...NotificationEventName,
  ...UnlockEventName,
  ...UnsortedEventName,
  ...VoiceSelectionEventName,
} as const
