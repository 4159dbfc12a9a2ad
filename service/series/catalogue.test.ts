/** @jest-environment node */
import { episodeLocalization } from '@/contract/database/episodes'
import { series } from '@/contract/database/series'
import { openForTests } from '../database/openForTests'
import { loadCatalogue } from './catalogue'
import { toPlaylistEpisode } from './playlist'

// The limit is in milliseconds, so ten minutes. The test opens and reads a whole seeded database,
// which can exceed Jest's default of five seconds.
jest.setTimeout(600_000)

// Clearing the columns before `loadCatalogue` matters, because the catalogue is a snapshot. With
// no translated subtitles, the German request must fall back to the episode's own English file.
it('creates no URLs for missing files, and uses the original subtitles if a translation has none', async () => {
  const { db, close } = await openForTests()
  await db.update(episodeLocalization).set({ subtitlesUrl: null })
  await db.update(series).set({ promotionalCoverUrl: '' })
  const catalogue = await loadCatalogue(db, (path) => `http://service${path}`)
  await close()

  const [first] = catalogue.series
  const episode = first?.branches[0]?.episodes[1]
  if (!episode) throw new Error('The seed has no episodes')
  const { subtitlesUrl } = toPlaylistEpisode(episode, { unlocked: new Set(), language: 'de', series: first })
  expect(subtitlesUrl).toContain('/en/')
  expect(first.promotionalCoverUrl).toBe('')
})
