import { useCallback, useSyncExternalStore } from 'react'
import { i18n } from './i18n'
import type { TextKey } from './keys'
import { type TextValues, translate } from './lookup'

const getLanguage = () => i18n.language

/**
 * Returns the language, and a function `t` like that of `i18n`. `t` is a new function after each change of the
 * language.
 */
export function useTranslation() {
  const language = useSyncExternalStore(i18n.subscribe, getLanguage)
  const t = useCallback((key: TextKey, values?: TextValues) => translate(language, key, values), [language])
  return { t, language }
}
