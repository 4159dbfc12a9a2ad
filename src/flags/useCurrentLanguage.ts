import type { LanguageCode } from '@/contract/languages'
import { useAppSelector } from '@/state/hooks'
import { selectCurrentLanguage } from '@/state/slices/persistedLocalDataSlice'
import { useSafeFlag } from './useSafeFlag'

/** The language of texts and requests. Latin American Spanish falls back to Spanish while its flag is off. */
export function useCurrentLanguage(): LanguageCode {
  const language = useAppSelector(selectCurrentLanguage)
  const isLatinAmericanOffered = useSafeFlag('featureSpanishFromLatinAmerica')
  return language === 'es-419' && !isLatinAmericanOffered ? 'es' : language
}
