import { morvelaTVSupportedLanguageCodes } from '@/contract/languages'
import { onboardingGenreOptions } from './genres/genreOptions'
import { ImageCategoriesPerLocale } from './intro/covers'
import { getCover, images } from './pictures'

test.each(morvelaTVSupportedLanguageCodes)('has all covers of the wall in %s', (language) => {
  const names = ImageCategoriesPerLocale[language].flatMap((column) => column.images)
  expect(names).toHaveLength(20)
  expect(names.filter((name) => getCover(language, name) === undefined)).toEqual([])
})

test('has a picture for each genre', () => {
  expect(onboardingGenreOptions.filter(({ img }) => images.genres?.[img] === undefined)).toEqual([])
})

test('shows twenty different covers in each language', () => {
  const columns = (language: keyof typeof ImageCategoriesPerLocale) =>
    ImageCategoriesPerLocale[language].map(({ images }) => images)
  for (const language of ['en', 'de', 'ru'] as const) expect(new Set(columns(language).flat()).size).toBe(20)
  expect(columns('es-419')).toEqual(columns('es'))
  expect(columns('de')[0]?.[0]).toBe('vows_for_my_enemy_qnv_german')
  expect(columns('ru')[1]?.[0]).toBe('objection_my_love_qnv_russian')
})
