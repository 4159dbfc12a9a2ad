import { mapSelectedOnboardingGenreToSeries } from '@/state/appConstants'
import { getShownGenres, onboardingGenreOptions } from './genreOptions'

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
