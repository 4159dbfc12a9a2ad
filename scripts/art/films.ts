import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type SeedSeries, seedSeries } from '../../service/seed/catalogue'
import type { Shot, Stage, Views } from './browser'
import { encode, recordLoop, recordMusic, type Size, shoot, shotSeconds, splice, study } from './clips'
import { mediaFolder, save, share } from './files'
import { repeatSecondHalf } from './loopMp4'
import { compose } from './music'

const upright = { width: 720, height: 1280 }
const lying = { width: 1280, height: 720 }

/**
 * An episode has the opening shot (the whole scene with a title), and then one detail twice. A trailer has the opening,
 * two details, and the opening with a large title. So all clips start with the poster of their series.
 */
const makeClips = async (series: SeedSeries, stage: Stage, views: Shot[], size: Size, ending: string) => {
  const name = series.slug.replace(/_qnv$/, '')
  const folder = mkdtempSync(join(tmpdir(), 'films-'))
  const inFolder = (file: string) => join(folder, file)
  const target = (file: string) => join(mediaFolder, series.slug, file.replace('.', `${ending}.`))
  const seed = seedSeries.indexOf(series)

  const shots = views.map((_, i) => inFolder(`shot-${i}.mkv`))
  for (const [i, shot] of shots.entries()) {
    const layers = await stage.layOut({ name, shot: views[i], ...size })
    await shoot(layers, size, shot, i === 0 ? target('poster.webp') : undefined)
    await study(shot)
  }
  const [opening = '', ...others] = shots
  const details = await Promise.all(others.map((shot) => encode(shot, `${shot}.mp4`)))
  const loops = await Promise.all(
    details.map((_, i) =>
      recordLoop(compose(series.tags, seed, shotSeconds, i), '16k', inFolder(`loop-${i}`)),
    ),
  )

  const open = async (file: string, caption: string, isLarge = false) => {
    const card = inFolder(`${file}.png`)
    const picture = await stage.run<string>('card', { name, title: series.title, caption, isLarge, ...size })
    writeFileSync(card, Buffer.from(picture, 'base64'))
    return encode(opening, `${card}.mp4`, card)
  }
  const makeTrailer = async () => {
    const song = await recordMusic(compose(series.tags, seed, 4 * shotSeconds), '24k', inFolder('song'))
    const last = series.isComingSoon ? 'Coming soon' : `${series.episodes} episodes`
    const parts = [await open('first', 'Trailer'), ...details, await open('last', last, true)]
    save(target('trailer.mp4'), await splice(parts, song, inFolder('trailer')))
  }
  const makeEpisode = async (number: number, branch = '') => {
    const file = `${branch && `${branch}-`}episode-${String(number).padStart(2, '0')}`
    const turn = (branch ? number : number + 1) % details.length
    const first = await open(file, `Episode ${number}${branch && ' · Other ending'}`)
    const clip = await splice([first, details[turn] as string], loops[turn] as string, inFolder(file))
    save(target(`${file}.mp4`), repeatSecondHalf(clip))
  }

  const numbers = series.isComingSoon ? [] : Array.from({ length: series.episodes }, (_, i) => i + 1)
  const { otherBranch } = series
  const inBranch = numbers.filter((number) => !ending && otherBranch && number >= otherBranch.fromEpisode)
  const jobs = [
    makeTrailer,
    ...numbers.map((number) => () => makeEpisode(number)),
    ...inBranch.map((number) => () => makeEpisode(number, otherBranch?.name)),
  ]
  await share(jobs, [1, 2], (job) => job())
  rmSync(folder, { recursive: true })
}

export const makeFilms = (stages: Stage[], only: (name: string) => boolean) =>
  share(
    seedSeries.filter((series) => only(series.slug.replace(/_qnv$/, ''))),
    stages,
    async (series, stage) => {
      const { shots, wideShots } = await stage.run<Views>('views', series.slug.replace(/_qnv$/, ''))
      await makeClips(series, stage, shots, upright, '')
      if (series.hasLandscape) await makeClips(series, stage, wideShots, lying, '-wide')
    },
  )
