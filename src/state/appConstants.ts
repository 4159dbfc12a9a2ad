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

/** The route parameter `source` of the series that ends the first run. */
export const ONBOARDING_SERIES_SOURCE = 'onboarding-loading_screen'
/** The route parameter `source` with which the player returns from the series that onboarding opened. */
export const ONBOARDING_FLOW_SOURCE = 'onboarding-flow'

/** One caller updates the CRM profile at most once in this many ms. */
export const THROTTLE_TIME_FOR_ITERABLE_WRAPPER = 10_000

export { VERIFIED_EMAIL_COINS_REWARD } from '@/contract/constants'

/** The icon of a reward's logo key. */
export const ICONS = {
  facebook: { name: 'logo-facebook', family: 'Ionicons' },
  instagram: { name: 'logo-instagram', family: 'Ionicons' },
  'phone-alt': { name: 'call', family: 'Ionicons' },
  bell: { name: 'bell', family: 'SimpleLineIcons' },
  tiktok: { name: 'logo-tiktok', family: 'Ionicons' },
  youtube: { name: 'logo-youtube', family: 'Ionicons' },
} as const

/** A deep link replaces these screens when the app went to the background on them. */
export const SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE = ['/playlist']

export const APP_STORE_URL = appConfigVariables.appStoreUrl
export const GOOGLE_PLAY_URL = appConfigVariables.googlePlayUrl

/** How long the next series waits after the end of one, in ms. */
export const TIME_FOR_NEXT_SERIES = 5_000
