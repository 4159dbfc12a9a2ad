import { onboardingPictures } from '@/assets/onboardingPictures.generated'
import type { LanguageCode } from '@/contract/languages'

type Folder = Readonly<Record<string, number | undefined>>

/** The pictures of onboarding, by folder and file name. */
export const images: Readonly<Record<string, Folder | undefined>> = onboardingPictures

export const getCover = (language: LanguageCode, name: string) =>
  images[language === 'es-419' ? 'es' : language]?.[name]
