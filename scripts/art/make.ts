/**
 * Remakes the pictures and films of the seed series and of the app: `npx tsx scripts/art/make.ts`.
 * Names of series after it limit the work to these. Needs Chromium and ffmpeg.
 */
import { openStage } from './browser'
import { makeFilms } from './films'
import { makePictures } from './pictures'
import { writeSubtitles } from './subtitles'

const wanted = process.argv.slice(2)
const only = (name: string) => wanted.length === 0 || wanted.includes(name)

const make = async () => {
  const stages = await Promise.all(Array.from({ length: 4 }, openStage))
  await makePictures(stages, only)
  await makeFilms(stages, only)
  writeSubtitles()
  await Promise.all(stages.map((stage) => stage.close()))
}

make()
