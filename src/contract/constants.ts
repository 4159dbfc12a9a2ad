/** Names the request header that carries the developer menu's password. */
export const DEV_PASSWORD_HEADER = 'dev-password'

/** Stands for a user who is not identified. */
export const UNIDENTIFIED_USER_ID = 'unidentified-user'

/** The claim in the sign-in token that carries the time of verification. */
export const FIREBASE_VERIFIED_AT_CLAIMS_KEY = 'firebase_verified_at'

/** Base address of the video library's interface. Only the service sets it. */
export const BUNNY_API_BASE = process.env.BUNNY_API_BASE ?? ''

/** How long a grant of bonus coins lasts unless it says otherwise: 7 days, in ms. */
export const DEFAULT_BONUS_EXPIRATION_TIME = 604_800_000

export const MINIMUM_WATCHED_EPISODES_TO_BE_REGULAR_USER = 10

/** Coins for a verified e-mail address. */
export const VERIFIED_EMAIL_COINS_REWARD = 50

/** Coins that count as one episode where balances are shown as episodes. */
export const EPISODE_PRICING_TEST_COST = 50

export const promotedForUserTypeValues = ['new-users', 'regular-users'] as const
export const promotedForEnumValues = promotedForUserTypeValues

export const promotedForPlatformTypeValues = ['mobile', 'web', 'roku', 'apple_tv'] as const
export type ContentPlatform = (typeof promotedForPlatformTypeValues)[number]

export const seriesStatuses = ['active', 'inactive', 'current_watchers'] as const
