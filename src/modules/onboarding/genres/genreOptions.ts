const genre = <Text extends string>(id: string, text: Text, img: string) => ({
  id,
  name: `onboarding:genre_selection_${text}` as const,
  img,
})

/** All genres that onboarding can show. Some share a text and a picture, but each of them leads to different series. */
export const onboardingGenreOptions = [
  genre('enemiesToLovers', 'genre_1', 'EnemiestoLovers'),
  genre('forbiddenLove', 'genre_2', 'ForbiddenLove'),
  genre('billionaireRomance', 'genre_3', 'BillionaireRomance'),
  genre('fakeDating', 'genre_4', 'FakeDating'),
  genre('darkRomance', 'genre_5', 'DarkRomance'),
  genre('forbiddenLoveAlt', 'genre_2', 'ForbiddenLove'),
  genre('youngAdult', 'young_adult', 'YoungAdult'),
  genre('fakeIdentity', 'fake_identity', 'HiddenIdentity'),
  genre('enemiesToLoversAlt', 'genre_1', 'EnemiestoLovers'),
  genre('steamyRomance', 'steamy_romance', 'SteamyRomance'),
  genre('youngAdultAlt', 'young_adult', 'YoungAdult'),
  genre('fakeDatingAlt', 'genre_4', 'FakeDating'),
  genre('steamyRomanceAlt', 'steamy_romance', 'SteamyRomance'),
  genre('forbiddenLoveAltAlt', 'genre_2', 'ForbiddenLove'),
  genre('paranormalFantasy', 'paranormal', 'ParanormalFantasy'),
]

const defaultGenres = onboardingGenreOptions.slice(0, 5)

/**
 * Returns the genres that the A/B test has chosen, in the order of `onboardingGenreOptions`. If none of them is known,
 * returns the default genres.
 */
export function getShownGenres(wanted: readonly { id: string }[] = []) {
  const shown = onboardingGenreOptions.filter(({ id }) => wanted.some((genre) => genre.id === id))
  return shown.length > 0 ? shown : defaultGenres
}
