import type { PlaylistEpisode } from '@/contract/records/playlist'

export const makeEpisode = (number: number, changes: Partial<PlaylistEpisode> = {}): PlaylistEpisode => ({
  id: 100 + number,
  number,
  title: `Episode ${number}`,
  seriesId: 7,
  cost: 0,
  posterUrl: `/poster-${number}.webp`,
  horizontalPosterUrl: '',
  liquidPosterUrl: '',
  subtitlesUrl: null,
  protectedStreamUrl: `/clip-${number}.mp4`,
  horizontalStreamUrl: '',
  liquidStreamUrl: '',
  ...changes,
})

export const makeEpisodes = (count: number) =>
  Array.from({ length: count }, (_, index) => makeEpisode(index + 1))
