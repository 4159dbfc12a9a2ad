import { seedShelves } from '../../../../service/seed/shelves'
import { getShownGenres, onboardingGenreOptions } from './genreOptions'
import { mapSelectedOnboardingGenreToSeries } from './genreSeries'

const defaultGenres = ['enemiesToLovers', 'forbiddenLove', 'billionaireRomance', 'fakeDating', 'darkRomance']

test.each([
  ['no experiment', undefined, defaultGenres],
  ['an empty list', [], defaultGenres],
  ['unknown genres alone', ['cooking'], defaultGenres],
  [
    'any order, one genre twice and an unknown one',
    ['paranormalFantasy', 'youngAdultAlt', 'cooking', 'enemiesToLovers', 'youngAdultAlt'],
    ['enemiesToLovers', 'youngAdultAlt', 'paranormalFantasy'],
  ],
])('shows the fitting genres for %s', (_, wanted, shown) => {
  expect(getShownGenres(wanted?.map((id) => ({ id }))).map(({ id }) => id)).toEqual(shown)
})

test('every genre leads to a series', () => {
  const genres = onboardingGenreOptions.map(({ id }) => id)
  expect(Object.keys(mapSelectedOnboardingGenreToSeries).sort()).toEqual(genres.sort())
})

test('each genre opens a series that stands on a shelf', () => {
  const onShelves = seedShelves.flatMap((shelf) => shelf.series)
  for (const stems of Object.values(mapSelectedOnboardingGenreToSeries)) {
    for (const stem of stems) expect(onShelves).toContain(stem)
  }
})
