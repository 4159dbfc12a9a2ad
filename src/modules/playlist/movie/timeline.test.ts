import { makeEpisode } from '../testEpisodes'
import { getMovieDuration, getMovieStart, getSliderBreakPoints, layOutTimeline } from './timeline'

test('lines up the episodes, even without a duration', () => {
  const timeline = layOutTimeline([
    { episodeId: 103, episodeNumber: 3, durationInMs: 90_000 },
    { episodeId: 101, episodeNumber: 1, durationInMs: 60_000 },
    { episodeId: 102, episodeNumber: 2 },
  ])
  expect(timeline.map(({ endsAt }) => endsAt)).toEqual([60_000, 60_000, 150_000])
  expect(getMovieStart(timeline, 3)).toBe(60_000)
  expect(getMovieDuration(timeline)).toBe(150_000)

  const episodes = [makeEpisode(1, { horizontalStreamUrl: '/wide.mp4' }), makeEpisode(2), makeEpisode(3)]
  expect(getSliderBreakPoints(timeline, episodes)).toEqual([60_000, 60_000])
})
