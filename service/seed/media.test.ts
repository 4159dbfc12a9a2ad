/*
 * Checks the media files on disk against the catalogue, so that the paths which the seed writes
 * have a file behind them. `filesOf` derives the expected names of a series, and the first test
 * compares them with its folder in both directions. The other tests read the clips themselves and
 * add up the file sizes.
 */
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { morvelaTVSupportedLanguageCodes } from '@/contract/languageCodes'
import { clipDurationsMs, seedSeries } from './catalogue'
import { coverFile } from './seriesTranslations'

const folder = join(__dirname, 'media')
const twoDigits = (number: number) => String(number).padStart(2, '0')

const filesOf = (series: (typeof seedSeries)[number]) => {
  // An unreleased series has a trailer but no episode clips, and therefore none of a second branch
  // either.
  const numbers = series.isComingSoon ? [] : Array.from({ length: series.episodes }, (_, i) => i + 1)
  const clips = ['trailer', ...numbers.map((number) => `episode-${twoDigits(number)}`)]
  const other = series.otherBranch
  const ofBranch = numbers.filter((number) => other && number >= other.fromEpisode)
  // `es` and `es-419` share one cover file, so the set prevents a name that the folder can contain
  // only once from being expected twice.
  return [
    ...new Set(morvelaTVSupportedLanguageCodes.map(coverFile)),
    ...['promo.webp', 'poster.webp'],
    ...clips.map((clip) => `${clip}.mp4`),
    ...ofBranch.map((number) => `${other?.name}-episode-${twoDigits(number)}.mp4`),
    ...(series.hasLandscape ? ['poster-wide.webp', ...clips.map((clip) => `${clip}-wide.mp4`)] : []),
  ]
}

test.each(seedSeries)('$slug has all of its pictures and clips, and no other files', (series) => {
  expect(readdirSync(join(folder, series.slug)).sort()).toEqual(filesOf(series).sort())
})

test('clips have their index at the start and the duration of the catalogue', () => {
  const clips = (readdirSync(folder, { recursive: true }) as string[]).filter((name) => name.endsWith('.mp4'))
  const invalid = clips.filter((name) => {
    const clip = readFileSync(join(folder, name))
    // Skips the four letters of the box name. In a version 0 header, the time scale then follows
    // at byte 12 and the duration at byte 16. A duration of 6000 at a scale of 1000 is 6000 ms.
    const head = clip.indexOf('mvhd') + 4
    const durationMs = (clip.readUInt32BE(head + 16) / clip.readUInt32BE(head + 12)) * 1000
    const expected = name.includes('trailer') ? clipDurationsMs.trailer : clipDurationsMs.episode
    // With `moov` before `mdat`, a player knows the clip's structure before the media data arrives
    // and can start while the rest is loading.
    return clip.indexOf('moov') > clip.indexOf('mdat') || Math.abs(durationMs - expected) > 50
  })
  expect(invalid).toEqual([])
})

test('media files stay below 40 MB in the repository', () => {
  const images = join(__dirname, '../../src/assets/images')
  // A folder that doesn't exist is skipped, so it counts as zero bytes.
  const sizes = [folder, images]
    .filter(existsSync)
    .flatMap((path) =>
      (readdirSync(path, { recursive: true }) as string[]).map((name) => statSync(join(path, name)).size),
    )
  expect(sizes.reduce((sum, size) => sum + size, 0)).toBeLessThan(40_000_000)
})
