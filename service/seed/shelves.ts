/*
 * Defines the shelves of the home screen and the series in its carousel, both as lists of series
 * slugs. `insertShelves` turns the position in each list into the stored order, so moving a line
 * is enough to change what comes first. It also appends a developer shelf that isn't listed here.
 * The slugs are plain strings, so a typing error isn't found by the compiler but stops the seed
 * when the id is looked up.
 */
import type { Translated } from './catalogue'

/**
 * One shelf with its texts and content. The same series may be on several shelves:
 * `trouble_wears_eleven_qnv` is on three of them.
 */
type SeedShelf = {
  /**
   * Must differ from "developer-preview", because `insertShelves` recognizes its developer shelf
   * by that slug alone and would mark this one too.
   */
  slug: string
  /**
   * The English title is also saved as the internal name of the shelf. Other languages may be
   * missing: "staff-favourites" has only English and German, so the rest show "Staff favourites".
   * The title of "more-like-moonbound" quotes the translated name of a series and has to change
   * together with it.
   */
  title: Translated
  /**
   * Slugs from the catalogue, in display order: the first gets order 0, the second 1. The list may
   * be empty, as for "staff-favourites", which creates a shelf without any series.
   */
  series: string[]
}

/** In the order of the home screen. Every released series is on at least one shelf. */
export const seedShelves: SeedShelf[] = [
  {
    slug: 'trending-now',
    title: {
      en: 'Trending now',
      de: 'Gerade angesagt',
      fr: 'Tendances du moment',
      es: 'Tendencias',
      it: 'Di tendenza',
      nl: 'Nu populair',
      pl: 'Na czasie',
      'pt-BR': 'Em alta',
      ru: 'Сейчас в тренде',
      tr: 'Şu an trend',
    },
    series: [
      'signed_by_the_billionaire_qnv',
      'moonbound_qnv',
      'vows_for_my_enemy_qnv',
      'midnight_at_hotel_aurelia_qnv',
      'collateral_heart_qnv',
      'bride_of_the_winter_king_qnv',
      'the_heiress_on_floor_nine_qnv',
      'trouble_wears_eleven_qnv',
    ],
  },
  {
    slug: 'new-releases',
    title: {
      en: 'New releases',
      de: 'Neu erschienen',
      fr: 'Nouveautés',
      es: 'Novedades',
      it: 'Novità',
      nl: 'Nieuw',
      pl: 'Nowości',
      'pt-BR': 'Lançamentos',
      ru: 'Новинки',
      tr: 'Yeni çıkanlar',
    },
    series: [
      'the_christmas_boyfriend_qnv',
      'trouble_wears_eleven_qnv',
      'boyfriend_by_contract_qnv',
      'bride_of_the_winter_king_qnv',
      'the_heiress_on_floor_nine_qnv',
      'the_wrong_groom_qnv',
      'the_widow_wore_diamonds_qnv',
    ],
  },
  {
    slug: 'billionaire-hearts',
    title: {
      en: 'Billionaire hearts',
      de: 'Herzen aus Gold',
      fr: 'Cœurs de milliardaires',
      es: 'Corazones millonarios',
      it: 'Cuori miliardari',
      nl: 'Miljardairsharten',
      pl: 'Serca miliarderów',
      'pt-BR': 'Corações bilionários',
      ru: 'Сердца миллиардеров',
      tr: 'Milyarder kalpler',
    },
    series: [
      'signed_by_the_billionaire_qnv',
      'mrs_hale_for_thirty_days_qnv',
      'midnight_at_hotel_aurelia_qnv',
      'the_heiress_on_floor_nine_qnv',
      'objection_my_love_qnv',
    ],
  },
  {
    slug: 'dark-and-dangerous',
    title: {
      en: 'Dark & dangerous',
      de: 'Dunkel & gefährlich',
      fr: 'Sombre et dangereux',
      es: 'Oscuro y peligroso',
      it: 'Oscuro e pericoloso',
      nl: 'Duister en gevaarlijk',
      pl: 'Mroczne i niebezpieczne',
      'pt-BR': 'Sombrio e perigoso',
      ru: 'Темно и опасно',
      tr: 'Karanlık ve tehlikeli',
    },
    series: [
      'collateral_heart_qnv',
      'someone_sleeps_upstairs_qnv',
      'the_widow_wore_diamonds_qnv',
      'guarding_miss_ashford_qnv',
      'vows_for_my_enemy_qnv',
    ],
  },
  {
    slug: 'staff-favourites',
    title: { en: 'Staff favourites', de: 'Lieblinge der Redaktion' },
    series: [],
  },
  {
    slug: 'more-like-moonbound',
    title: {
      en: 'More like Moonbound',
      de: 'Ähnlich wie „Mondgebunden“',
      fr: 'Dans l’esprit de « Liée à la lune »',
      es: 'Similares a «Hija de la luna»',
      it: 'Simili a «Legata alla luna»',
      nl: 'Zoals ‘Maangebonden’',
      pl: 'Podobne do „Naznaczonej księżycem”',
      'pt-BR': 'Parecidas com “Presa à lua”',
      ru: 'Похоже на «Связанную луной»',
      tr: '“Aya Bağlı” benzeri diziler',
    },
    series: [
      'bride_of_the_winter_king_qnv',
      'seven_days_before_you_qnv',
      'a_governess_for_the_duke_qnv',
      'collateral_heart_qnv',
    ],
  },
  {
    slug: 'first-loves',
    title: {
      en: 'First loves & second chances',
      de: 'Erste Liebe, zweite Chance',
      fr: 'Premiers amours et secondes chances',
      es: 'Primeros amores y segundas oportunidades',
      it: 'Primi amori e seconde occasioni',
      nl: 'Eerste liefdes en tweede kansen',
      pl: 'Pierwsze miłości i drugie szanse',
      'pt-BR': 'Primeiros amores e segundas chances',
      ru: 'Первая любовь и второй шанс',
      tr: 'İlk aşklar ve ikinci şanslar',
    },
    series: [
      'last_summer_at_lake_wren_qnv',
      'salt_on_your_skin_qnv',
      'seven_days_before_you_qnv',
      'trouble_wears_eleven_qnv',
      'the_wrong_groom_qnv',
    ],
  },
  {
    slug: 'finished-in-one-evening',
    title: {
      en: 'Finished in one evening',
      de: 'An einem Abend durch',
      fr: 'Finies en une soirée',
      es: 'Para verlas en una noche',
      it: 'Da finire in una sera',
      nl: 'In één avond uit',
      pl: 'Na jeden wieczór',
      'pt-BR': 'Para ver em uma noite',
      ru: 'На один вечер',
      tr: 'Bir akşamda biter',
    },
    series: [
      'boyfriend_by_contract_qnv',
      'a_governess_for_the_duke_qnv',
      'objection_my_love_qnv',
      'someone_sleeps_upstairs_qnv',
    ],
  },
]

/** The series in the carousel of the home screen. */
export const promotedSeries = [
  'midnight_at_hotel_aurelia_qnv',
  'signed_by_the_billionaire_qnv',
  'bride_of_the_winter_king_qnv',
  'vows_for_my_enemy_qnv',
  'moonbound_qnv',
]
