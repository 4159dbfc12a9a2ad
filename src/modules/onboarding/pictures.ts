import { images } from '@/assets/images/onboarding/pictures'
import type { LanguageCode } from '@/contract/languages'

export { images }

export const getCover = (language: LanguageCode, name: string) =>
  images[language === 'es-419' ? 'es' : language]?.[name]
