import { DEFAULT_LANGUAGE, type LanguageCode } from '@/contract/languages'
import type { TextKey } from './keys'
import { type TextValues, translate } from './lookup'

let language: LanguageCode = DEFAULT_LANGUAGE
const listeners = new Set<() => void>()

/**
 * Translates texts outside of components. In components use `useTranslation`, which follows changes of the language.
 */
export const i18n = {
  get language() {
    return language
  },
  /**
   * Looks up "namespace:key". The default namespace is "ui". For keys that end in "_interval", the text has several
   * ranges, and the one that contains `count` is returned.
   */
  t: (key: TextKey, values?: TextValues) => translate(language, key, values),
  changeLanguage(newLanguage: LanguageCode) {
    if (newLanguage === language) return
    language = newLanguage
    for (const listener of listeners) listener()
  },
  subscribe(listener: () => void) {
    listeners.add(listener)
    return () => void listeners.delete(listener)
  },
}
