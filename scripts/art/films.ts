import { execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { type SeedSeries, seedSeries } from '../../service/seed/catalogue'
import type { Shot, Stage, Views } from './browser'
import { mediaFolder, save, share } from './files'
import { loopMp4 } from './loopMp4'
import { compose, sampleRate } from './music'

const run = promisify(execFile)
const upright = { width: 480, height: 854 }
const lying = { width: 854, height: 480 }
type Size = typeof upright

/** A shot lasts four seconds and ends as it began: episodes show one three times, trailers four in a row. */
const shotSeconds = 4
const framesPerSecond = 24
const bytesOf = { episode: 26_000, trailer: 130_000 }

const encoder =
  '-preset veryslow -tune animation -bf 8 -refs 6 -aq-mode 3 -pix_fmt yuv420p -profile:v high'.split(' ')
const ffmpeg = (...options: string[]) => run('ffmpeg', ['-y', '-loglevel', 'error', ...options])

/** Draws a shot and keeps it without loss until all clips are made from it. */
const shoot = async (stage: Stage, name: string, shot: Shot, size: Size, file: string) => {
  const input = `-f rawvideo -pix_fmt rgba -s ${size.width}x${size.height} -r ${framesPerSecond} -i -`.split(
    ' ',
  )
  const output = ['-c:v', 'libx264', '-qp', '0', '-preset', 'ultrafast', '-pix_fmt', 'yuv444p', file]
  const recorder = spawn('ffmpeg', ['-y', '-loglevel', 'error', ...input, ...output], {
    stdio: ['pipe', 'inherit', 'inherit'],
  })
  await stage.runFilm('film', { name, shot, seconds: shotSeconds, ...size }, recorder.stdin)
  recorder.stdin.end()
  await once(recorder, 'close')
}

type Clip = { shots: string[]; cards: string[]; music: string; folder: string; bytes: number; times: number }

/** Encodes in two passes, which meet the size that a clip may have. */
const encode = async ({ shots, cards, music, folder, bytes, times }: Clip, target: string) => {
  const inputs = shots.flatMap((shot, i) => ['-i', shot, '-i', cards[i] as string])
  const parts = shots.map((_, i) => `[${2 * i}][${2 * i + 1}]overlay=format=auto[s${i}]`)
  const joined = `${parts.join(';')};${shots.map((_, i) => `[s${i}]`).join('')}concat=n=${shots.length}[v]`
  const rate = Math.round((bytes * 8) / (shots.length * shotSeconds))
  const log = join(folder, `pass-${target.replace(/\W/g, '-')}`)
  const video = [
    '-filter_complex',
    joined,
    '-map',
    '[v]',
    '-c:v',
    'libx264',
    '-b:v',
    `${rate}`,
    ...encoder,
    '-passlogfile',
    log,
  ]
  const film = `${log}.mp4`
  await ffmpeg(...inputs, ...video, '-pass', '1', '-f', 'null', '-')
  const sound = [
    '-map',
    `${2 * shots.length}:a`,
    '-c:a',
    'copy',
    '-movflags',
    '+faststart',
    '-chunk_duration',
    '4000000',
  ]
  await ffmpeg(...inputs, '-i', music, ...video, '-pass', '2', ...sound, film)
  const made = readFileSync(film)
  save(target, times > 1 ? loopMp4(made, times) : made)
}

/** Encodes music; of a loop only the middle of three rounds, which joins itself without a click. */
const recordMusic = async (pcm: Buffer, rate: string, file: string, isLoop: boolean) => {
  const raw = `${file}.raw`
  writeFileSync(raw, isLoop ? Buffer.concat([pcm, pcm, pcm]) : pcm)
  await ffmpeg(...`-f s16le -ar ${sampleRate} -ac 1 -i ${raw} -c:a aac -b:a ${rate} ${file}.aac`.split(' '))
  if (!isLoop) return `${file}.aac`
  await ffmpeg(...`-ss ${shotSeconds} -i ${file}.aac -t ${shotSeconds} -c copy ${file}-loop.aac`.split(' '))
  return `${file}-loop.aac`
}

const makeSeries = async (series: SeedSeries, stage: Stage) => {
  const name = series.slug.replace(/_qnv$/, '')
  const folder = mkdtempSync(join(tmpdir(), 'films-'))
  const target = (file: string) => join(mediaFolder, series.slug, file)
  const { shots, wideShots } = await stage.run<Views>('views', name)
  const seed = seedSeries.indexOf(series)

  const makeCard = async (file: string, caption: string, size: Size, isLarge = false) => {
    const path = join(folder, `${file}.png`)
    const picture = await stage.run<string>('card', { name, title: series.title, caption, isLarge, ...size })
    writeFileSync(path, Buffer.from(picture, 'base64'))
    return path
  }
  const shootAll = async (size: Size, views: Shot[]) => {
    const files = views.map((_, i) => join(folder, `shot-${size.width}-${i}.mkv`))
    for (const [i, view] of views.entries()) await shoot(stage, name, view, size, files[i] as string)
    return files
  }

  const main = await shootAll(upright, shots)
  const loops = await Promise.all(
    shots.map((_, i) =>
      recordMusic(compose(series.tags, seed, shotSeconds, i), '16k', join(folder, `loop-${i}`), true),
    ),
  )
  const episode = async (number: number, file: string, files: string[], size: Size, note = '') => {
    const turn = (number - 1) % files.length
    const cards = [await makeCard(file, `Episode ${number}${note}`, size)]
    const clip = { shots: [files[turn] as string], cards, music: loops[turn] as string, folder }
    await encode({ ...clip, bytes: bytesOf.episode, times: 3 }, target(`${file}.mp4`))
  }

  const trailer = async (file: string, files: string[], size: Size) => {
    const order = [0, 1, files.length - 1, 0]
    const last = series.isComingSoon ? 'Coming soon' : `${series.episodes} episodes`
    const first = await makeCard(file, 'Trailer', size)
    const cards = [first, first, first, await makeCard(`${file}-end`, last, size, true)]
    const music = await recordMusic(compose(series.tags, seed, 16), '24k', join(folder, file), false)
    const clip = { shots: order.map((shot) => files[shot] as string), cards, music, folder }
    await encode({ ...clip, bytes: bytesOf.trailer, times: 1 }, target(`${file}.mp4`))
  }

  const nameOf = (number: number) => `episode-${String(number).padStart(2, '0')}`
  const numbers = series.isComingSoon ? [] : Array.from({ length: series.episodes }, (_, i) => i + 1)
  const jobs = [() => trailer('trailer', main, upright)]
  for (const number of numbers) jobs.push(() => episode(number, nameOf(number), main, upright))
  const { otherBranch } = series
  for (const number of numbers.filter((value) => otherBranch && value >= otherBranch.fromEpisode)) {
    const file = `${otherBranch?.name}-${nameOf(number)}`
    jobs.push(() => episode(number, file, [...main].reverse(), upright, ' · Other ending'))
  }
  if (series.hasLandscape) {
    const wide = await shootAll(lying, wideShots)
    jobs.push(() => trailer('trailer-wide', wide, lying))
    for (const number of numbers) jobs.push(() => episode(number, `${nameOf(number)}-wide`, wide, lying))
  }
  await share(jobs, [1, 2], (job) => job())
  rmSync(folder, { recursive: true })
}

export const makeFilms = (stages: Stage[], only: (name: string) => boolean) =>
  share(
    seedSeries.filter((series) => only(series.slug.replace(/_qnv$/, ''))),
    stages,
    makeSeries,
  )
