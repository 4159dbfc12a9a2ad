/** The request header with the password of the developer menu. */
export const DEV_PASSWORD_HEADER = 'dev-password'

export const UNIDENTIFIED_USER_ID = 'unidentified-user'

/** The claim of the ID token with the time when the e-mail address was verified. */
export const FIREBASE_VERIFIED_AT_CLAIMS_KEY = 'firebase_verified_at'

/** Base URL of the video library's API. Only set in the service. */
export const BUNNY_API_BASE = process.env.BUNNY_API_BASE ?? ''

/** Default lifetime of bonus coins in ms: 7 days. */
export const DEFAULT_BONUS_EXPIRATION_TIME = 604_800_000

export const MINIMUM_WATCHED_EPISODES_TO_BE_REGULAR_USER = 10

export const VERIFIED_EMAIL_COINS_REWARD = 50

/** Coins per episode, for viewers who see their balance as a number of episodes. */
export const EPISODE_PRICING_TEST_COST = 50

export const promotedForUserTypeValues = ['new-users', 'regular-users'] as const
export const promotedForEnumValues = promotedForUserTypeValues

export const promotedForPlatformTypeValues = ['mobile', 'web', 'roku', 'apple_tv'] as const
export type ContentPlatform = (typeof promotedForPlatformTypeValues)[number]

export const seriesStatuses = ['active', 'inactive', 'current_watchers'] as const
