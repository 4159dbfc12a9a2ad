/*
 * Gathers the translated series texts by language for `insertSeries`, and names the cover file
 * that belongs to each language.
 */
import type { LanguageCode } from '@/contract/languageCodes'
import type { SeriesTexts } from './catalogue'
import { de } from './texts/de'
import { es } from './texts/es'
import { fr } from './texts/fr'
import { it } from './texts/it'
import { nl } from './texts/nl'
import { pl } from './texts/pl'
import { ptBR } from './texts/ptBR'
import { ru } from './texts/ru'
import { tr } from './texts/tr'

/**
 * `Exclude` makes a new supported language a type error until it has an entry here. English is
 * left out because its texts are in the catalogue.
 */
export const seriesTranslations: Record<Exclude<LanguageCode, 'en'>, SeriesTexts> = {
  de,
  fr,
  es,
  'es-419': es,
  it,
  'pt-BR': ptBR,
  tr,
  pl,
  ru,
  nl,
}

/** Latin American Spanish uses the Spanish titles, so it needs the Spanish covers. */
export const coverFile = (language: LanguageCode) =>
  language === 'en' ? 'cover.webp' : `cover-${language === 'es-419' ? 'es' : language}.webp`
