import { DEFAULT_LANGUAGE, type LanguageCode } from '@/contract/languages'
import type { TextKey } from './keys'
import { type TextValues, translate } from './lookup'

let language: LanguageCode = DEFAULT_LANGUAGE
const listeners = new Set<() => void>()

/** For texts outside of screens; a screen takes `useTranslation`, which follows the language. */
export const i18n = {
  get language() {
    return language
  },
  /**
   * Looks up "namespace:key", or a key of "ui" without one. A key that ends in "_interval" gives the text for
   * the range that holds `count`.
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
