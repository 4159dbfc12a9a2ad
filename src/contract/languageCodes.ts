/** All supported languages, in the order in which the app lists them. */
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
