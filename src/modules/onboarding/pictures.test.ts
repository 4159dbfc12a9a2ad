import { morvelaTVSupportedLanguageCodes } from '@/contract/languages'
import { ImageCategoriesPerLocale } from '@/state/appConstants'
import { onboardingGenreOptions } from './genres/genreOptions'
import { getCover, images } from './pictures'

test.each(morvelaTVSupportedLanguageCodes)('every cover of the wall is there in %s', (language) => {
  const names = ImageCategoriesPerLocale[language].flatMap((column) => column.images)
  expect(names).toHaveLength(20)
  expect(names.filter((name) => getCover(language, name) === undefined)).toEqual([])
})

test('every genre has its picture', () => {
  expect(onboardingGenreOptions.filter(({ img }) => images.genres?.[img] === undefined)).toEqual([])
})
