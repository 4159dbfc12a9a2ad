import { type LanguageCode, morvelaTVSupportedLanguageCodes } from '@/contract/languages'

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

/**
 * The columns of the cover wall. `mt` is a column's top margin, and `series` contains its covers from top to bottom.
 */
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

/** Replacements for the Russian cover wall: two series swap places, and two others are replaced. */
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
