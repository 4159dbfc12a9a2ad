import { seedShelves } from '../../service/seed/shelves'
import { ImageCategoriesPerLocale, mapSelectedOnboardingGenreToSeries } from './appConstants'

test('each genre opens a series that stands on a shelf', () => {
  const onShelves = seedShelves.flatMap((shelf) => shelf.series)
  for (const stems of Object.values(mapSelectedOnboardingGenreToSeries)) {
    for (const stem of stems) expect(onShelves).toContain(stem)
  }
})

test('the cover wall names twenty covers in each language', () => {
  const columns = (language: keyof typeof ImageCategoriesPerLocale) =>
    ImageCategoriesPerLocale[language].map(({ images }) => images)
  for (const language of ['en', 'de', 'ru'] as const) expect(new Set(columns(language).flat()).size).toBe(20)
  expect(columns('es-419')).toEqual(columns('es'))
  expect(columns('de')[0]?.[0]).toBe('vows_for_my_enemy_qnv_german')
  expect(columns('ru')[1]?.[0]).toBe('objection_my_love_qnv_russian')
})
