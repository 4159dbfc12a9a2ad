import { onboardingPictures } from '@/assets/onboardingPictures.generated'
import type { LanguageCode } from '@/contract/languages'

type Folder = Readonly<Record<string, number | undefined>>

/** By folder and file name. */
export const images: Readonly<Record<string, Folder | undefined>> = onboardingPictures

/** Brazilian Portuguese has no covers of its own and shows the English ones. */
export function getCover(language: LanguageCode, name: string) {
  if (language === 'pt-BR') return images.en?.[name.replace(/_ptbr$/, '')]
  return images[language === 'es-419' ? 'es' : language]?.[name]
}
