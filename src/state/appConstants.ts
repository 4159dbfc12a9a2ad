import { type LanguageCode, morvelaTVSupportedLanguageCodes } from '@/contract/languages'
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

const coverSuffixes: Record<LanguageCode, string> = {
  en: '',
  de: '_german',
  es: '_spanish',
  'es-419': '_spanish',
  fr: '_french',
  it: '_italian',
  nl: '_dutch',
  pl: '_polish',
  'pt-BR': '_ptbr',
  ru: '_russian',
  tr: '_turkish',
}

/** The intro's cover wall: each column's offset, and its series from top to bottom. */
const coverColumns = [
  {
    mt: -10,
    isTabletOnly: false,
    series: [
      'vows_for_my_enemy',
      'the_wrong_groom',
      'signed_by_the_billionaire',
      'mrs_hale_for_thirty_days',
      'boyfriend_by_contract',
    ],
  },
  {
    mt: -60,
    isTabletOnly: false,
    series: [
      'collateral_heart',
      'guarding_miss_ashford',
      'last_summer_at_lake_wren',
      'the_heiress_on_floor_nine',
      'midnight_at_hotel_aurelia',
    ],
  },
  {
    mt: -110,
    isTabletOnly: false,
    series: [
      'objection_my_love',
      'trouble_wears_eleven',
      'the_christmas_boyfriend',
      'salt_on_your_skin',
      'a_governess_for_the_duke',
    ],
  },
  {
    mt: -10,
    isTabletOnly: true,
    series: [
      'moonbound',
      'bride_of_the_winter_king',
      'someone_sleeps_upstairs',
      'the_widow_wore_diamonds',
      'seven_days_before_you',
    ],
  },
]

/** In Russian two series of the middle columns trade places, and two others make room. */
const russianCovers: Record<string, string> = {
  collateral_heart: 'objection_my_love',
  objection_my_love: 'collateral_heart',
  last_summer_at_lake_wren: 'moonbound_2',
  salt_on_your_skin: 'ember_and_oath',
}

const toCoverWall = (language: LanguageCode) =>
  coverColumns.map(({ series, ...column }) => ({
    ...column,
    images: series.map((title) => {
      const shown = (language === 'ru' && russianCovers[title]) || title
      return `${shown}_qnv${coverSuffixes[language]}`
    }),
  }))

export const ImageCategoriesPerLocale = Object.fromEntries(
  morvelaTVSupportedLanguageCodes.map((language) => [language, toCoverWall(language)]),
) as Record<LanguageCode, ReturnType<typeof toCoverWall>>

/** Stems of series slugs: a genre opens the first series of the shelves whose slug holds one of them. */
export const mapSelectedOnboardingGenreToSeries: Readonly<Record<string, readonly string[]>> = {
  enemiesToLovers: ['vows_for_my_enemy_qnv'],
  forbiddenLove: ['the_wrong_groom_qnv'],
  billionaireRomance: ['signed_by_the_billionaire_qnv'],
  fakeDating: ['mrs_hale_for_thirty_days_qnv', 'boyfriend_by_contract_qnv'],
  darkRomance: ['collateral_heart_qnv'],
  forbiddenLoveAlt: ['guarding_miss_ashford_qnv'],
  youngAdult: ['last_summer_at_lake_wren_qnv'],
  fakeIdentity: ['the_heiress_on_floor_nine_qnv'],
  steamyRomance: ['midnight_at_hotel_aurelia_qnv'],
  enemiesToLoversAlt: ['objection_my_love_qnv'],
  youngAdultAlt: ['trouble_wears_eleven_qnv'],
  fakeDatingAlt: ['the_christmas_boyfriend_qnv'],
  steamyRomanceAlt: ['salt_on_your_skin_qnv'],
  forbiddenLoveAltAlt: ['a_governess_for_the_duke_qnv'],
  paranormalFantasy: ['moonbound_qnv'],
}
