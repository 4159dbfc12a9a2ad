/** In the order of the app's language list. */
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
