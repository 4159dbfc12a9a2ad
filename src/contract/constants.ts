/** The request header with the password of the developer menu. */
export const DEV_PASSWORD_HEADER = 'dev-password'

export const UNIDENTIFIED_USER_ID = 'unidentified-user'

/** Name of the claim in the ID token that contains the time when the e-mail address was verified. */
export const FIREBASE_VERIFIED_AT_CLAIMS_KEY = 'firebase_verified_at'

/** Base URL of the video library's API. Only the service sets this environment variable. */
export const BUNNY_API_BASE = process.env.BUNNY_API_BASE ?? ''

/** Default lifetime of bonus coins in ms: 7 days. */
export const DEFAULT_BONUS_EXPIRATION_TIME = 604_800_000

export const MINIMUM_WATCHED_EPISODES_TO_BE_REGULAR_USER = 10

export const VERIFIED_EMAIL_COINS_REWARD = 50

/** Price of one episode in the A/B test that shows balances as a number of episodes instead of coins. */
export const EPISODE_PRICING_TEST_COST = 50

export const promotedForUserTypeValues = ['new-users', 'regular-users'] as const
export const promotedForEnumValues = promotedForUserTypeValues

export const promotedForPlatformTypeValues = ['mobile', 'web', 'roku', 'apple_tv'] as const
export type ContentPlatform = (typeof promotedForPlatformTypeValues)[number]

export const seriesStatuses = ['active', 'inactive', 'current_watchers'] as const
