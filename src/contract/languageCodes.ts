/** In the order of the language screen's list. */
export const morvelaTVSupportedLanguageCodes = [
  'en',
  'de',
  'fr',
  'es',
  'es-419',
  'it',
  'pt-BR',
  'tr',
  'pl',
  'ru',
  'nl',
] as const

export type LanguageCode = (typeof morvelaTVSupportedLanguageCodes)[number]

export const DEFAULT_LANGUAGE = 'en' satisfies LanguageCode
