import {
  DEFAULT_LANGUAGE,
  getSpecialMatchingLanguage,
  isLanguageCode,
  type LanguageCode,
} from '@/contract/languages'
import { getPreferredLocale } from '@/platform/device/locale'

/** Returns the supported language that is closest to the device language. */
export function getDefaultLanguage(): LanguageCode {
  const tag = getPreferredLocale()?.languageTag || DEFAULT_LANGUAGE
  if (isLanguageCode(tag)) return tag
  const letters = /^[a-z]{2}/.exec(tag)?.[0]
  const base = letters === 'pt' ? 'pt-BR' : letters
  return getSpecialMatchingLanguage(tag) ?? (isLanguageCode(base) ? base : DEFAULT_LANGUAGE)
}
