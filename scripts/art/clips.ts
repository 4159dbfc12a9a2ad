import { execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync, writeFileSync } from 'node:fs'
import { promisify } from 'node:util'
import type { Layers } from './browser'
import { film } from './camera'
import { sampleRate } from './music'

export type Size = { width: number; height: number }

export const shotSeconds = 4
const framesPerSecond = 24
const shotBytes = 37_000

const run = promisify(execFile)
const quiet = ['-y', '-loglevel', 'error']
const ffmpeg = (options: string) => run('ffmpeg', [...quiet, ...options.split(' ')])

const inColours = '-colorspace bt709 -color_primaries bt709 -color_trc bt709'
// `stitchable`: shots that were encoded separately can be joined in one file.
const encoder =
  `-c:v libx264 -b:v ${(shotBytes * 8) / shotSeconds} -preset medium -tune animation -bf 8 -aq-mode 3 ` +
  `-g ${shotSeconds * framesPerSecond} -x264-params stitchable=1 -pix_fmt yuv420p -profile:v high ${inColours}`

/** Renders a shot to a lossless file, from which all clips are encoded, and saves its first frame as the poster. */
export const shoot = async (layers: Layers, { width, height }: Size, file: string, poster?: string) => {
  const input = `-f rawvideo -pix_fmt rgb24 -s ${width}x${height} -r ${framesPerSecond} -i -`
  const record = (output: string) =>
    spawn('ffmpeg', [...quiet, ...input.split(' '), ...output.split(' ')], {
      stdio: ['pipe', 'inherit', 'inherit'],
    })
  const recorder = record(
    `-vf scale=out_color_matrix=bt709:out_range=tv,format=yuv420p ${inColours} -c:v libx264 -qp 0 -preset ultrafast ${file}`,
  )
  const frames = film(layers, { width, height }, shotSeconds * framesPerSecond)
  let needsPoster = poster !== undefined
  for (const frame of frames) {
    if (needsPoster) record(`-c:v libwebp -quality 82 ${poster}`).stdin.end(frame)
    needsPoster = false
    if (!recorder.stdin.write(frame)) await once(recorder.stdin, 'drain')
  }
  recorder.stdin.end()
  await once(recorder, 'close')
}

/** Fades the title in after 0.4 s and out after 3.2 s. */
const overlay =
  '[1]format=rgba,fade=in:st=0.4:d=0.5:alpha=1,fade=out:st=3.2:d=0.5:alpha=1[card];[0][card]overlay=shortest=1'

const inputOf = (shot: string, card?: string) =>
  card
    ? `-i ${shot} -loop 1 -framerate ${framesPerSecond} -t ${shotSeconds} -i ${card} -filter_complex ${overlay}`
    : `-i ${shot}`

/**
 * The first of two encoding passes, which are needed to reach the target size. Clips with different titles share it.
 */
export const study = (shot: string) => ffmpeg(`-i ${shot} ${encoder} -passlogfile ${shot} -pass 1 -f null -`)

export const encode = async (shot: string, target: string, card?: string) => {
  await ffmpeg(`${inputOf(shot, card)} ${encoder} -passlogfile ${shot} -pass 2 ${target}`)
  return target
}

/** Joins encoded shots and adds music. */
export const splice = async (shots: string[], music: string, file: string) => {
  writeFileSync(`${file}.txt`, shots.map((shot) => `file '${shot}'\n`).join(''))
  const output = `-map 0:v -map 1:a -c copy -movflags +faststart`
  await ffmpeg(`-f concat -safe 0 -i ${file}.txt -i ${music} ${output} ${file}.mp4`)
  return readFileSync(`${file}.mp4`)
}

export const recordMusic = async (pcm: Buffer, rate: string, file: string) => {
  writeFileSync(`${file}.raw`, pcm)
  await ffmpeg(`-f s16le -ar ${sampleRate} -ac 1 -i ${file}.raw -c:a aac -b:a ${rate} ${file}.aac`)
  return `${file}.aac`
}

/**
 * Records two repetitions of a piece that is as long as a shot. They are cut out of the middle of four, because encoded
 * music would click at its start and end.
 */
export const recordLoop = async (pcm: Buffer, rate: string, file: string) => {
  const rounds = await recordMusic(Buffer.concat([pcm, pcm, pcm, pcm]), rate, file)
  await ffmpeg(`-ss ${shotSeconds} -i ${rounds} -t ${2 * shotSeconds} -c copy ${file}-loop.aac`)
  return `${file}-loop.aac`
}
