import { seedShelves } from '../../../../service/seed/shelves'
import { getShownGenres, onboardingGenreOptions } from './genreOptions'
import { mapSelectedOnboardingGenreToSeries } from './genreSeries'

const defaultGenres = ['enemiesToLovers', 'forbiddenLove', 'billionaireRomance', 'fakeDating', 'darkRomance']

test.each([
  ['no experiment', undefined, defaultGenres],
  ['an empty list', [], defaultGenres],
  ['only unknown genres', ['cooking'], defaultGenres],
  [
    'genres in another order, a duplicate and an unknown one',
    ['paranormalFantasy', 'youngAdultAlt', 'cooking', 'enemiesToLovers', 'youngAdultAlt'],
    ['enemiesToLovers', 'youngAdultAlt', 'paranormalFantasy'],
  ],
])('returns the genres for %s', (_, wanted, shown) => {
  expect(getShownGenres(wanted?.map((id) => ({ id }))).map(({ id }) => id)).toEqual(shown)
})

test('has a series for each genre', () => {
  const genres = onboardingGenreOptions.map(({ id }) => id)
  expect(Object.keys(mapSelectedOnboardingGenreToSeries).sort()).toEqual(genres.sort())
})

test('only chooses series that are on the shelves', () => {
  const shelvedSeries = seedShelves.flatMap((shelf) => shelf.series)
  for (const slugParts of Object.values(mapSelectedOnboardingGenreToSeries)) {
    for (const slugPart of slugParts) expect(shelvedSeries).toContain(slugPart)
  }
})
