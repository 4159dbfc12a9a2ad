import { type LanguageCode, morvelaTVSupportedLanguageCodes } from './languageCodes'

// `languageCodesSchema` needs zod. The bundler only loads a re-exported module when it is first used, so the app starts
// without loading zod.
export { DEFAULT_LANGUAGE, type LanguageCode, morvelaTVSupportedLanguageCodes } from './languageCodes'
export { languageCodesSchema } from './languageCodesSchema'

export const clientFacingLanguageLabels: Readonly<Record<LanguageCode, string>> = {
  en: 'English',
  de: 'Deutsch',
  fr: 'Français',
  es: 'Español',
  'es-419': 'Español (Latinoamérica)',
  it: 'Italiano',
  'pt-BR': 'Portuguese (Brazil)',
  tr: 'Türkçe',
  pl: 'Polski',
  ru: 'Русский',
  nl: 'Nederlands',
}

export const languageOptions = morvelaTVSupportedLanguageCodes.map((language) => ({
  language,
  label: clientFacingLanguageLabels[language],
}))

const latinAmericanTags =
  'es-MX es-US es-AR es-BO es-CL es-CO es-CR es-DO es-EC es-SV es-GT es-HN es-NI es-PA es-PE es-PR es-UY es-VE'

/** Maps device languages to the supported language that is shown instead, for example "es-MX" to "es-419". */
export const morvelaTVSpecialLanguageMappings: ReadonlyMap<string, LanguageCode> = new Map(
  latinAmericanTags.split(' ').map((tag) => [tag, 'es-419']),
)

export const isLanguageCode = (value: unknown): value is LanguageCode =>
  (morvelaTVSupportedLanguageCodes as readonly unknown[]).includes(value)

export const isSupportedLanguage = (code: string) => isLanguageCode(code)

export const getSpecialMatchingLanguage = (tag?: string | null): LanguageCode | null =>
  morvelaTVSpecialLanguageMappings.get(tag?.replace('_', '-') ?? '') ?? null
