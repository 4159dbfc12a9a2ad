import { appConfigVariables } from './configuration'

export const SHIMMER_DURATION = 500
export const SCREEN_PADDING = 16

export const FONT_FAMILY = {
  Light: 'PlusJakartaSans_Light',
  Regular: 'PlusJakartaSans_Regular',
  SemiBold: 'PlusJakartaSans_SemiBold',
  Bold: 'PlusJakartaSans_Bold',
  ExtraBold: 'PlusJakartaSans_ExtraBold',
} as const

/** Route parameter `source` of the player when onboarding opens it. */
export const ONBOARDING_SERIES_SOURCE = 'onboarding-loading_screen'
/** Route parameter `source` of the home screen when the viewer closes a player that was opened by onboarding. */
export const ONBOARDING_FLOW_SOURCE = 'onboarding-flow'

/** Minimum time in ms between two updates of the coin balance in the CRM. */
export const THROTTLE_TIME_FOR_ITERABLE_WRAPPER = 10_000

export { VERIFIED_EMAIL_COINS_REWARD } from '@/contract/constants'

/** The icon for each value of a reward's `logo`. */
export const ICONS = {
  facebook: { name: 'logo-facebook', family: 'Ionicons' },
  instagram: { name: 'logo-instagram', family: 'Ionicons' },
  'phone-alt': { name: 'call', family: 'Ionicons' },
  bell: { name: 'bell', family: 'SimpleLineIcons' },
  tiktok: { name: 'logo-tiktok', family: 'Ionicons' },
  youtube: { name: 'logo-youtube', family: 'Ionicons' },
} as const

/**
 * If one of these screens was open when the app went to the background, a deep link replaces that screen instead of
 * opening on top of it.
 */
export const SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE = ['/playlist']

export const APP_STORE_URL = appConfigVariables.appStoreUrl
export const GOOGLE_PLAY_URL = appConfigVariables.googlePlayUrl

/** Countdown in ms at the end of a series, after which the recommended series starts. */
export const TIME_FOR_NEXT_SERIES = 5_000
