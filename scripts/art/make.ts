/**
 * Remakes the pictures and films of the seed series and of the app: `npm ci && npm run make` in this folder.
 * Names of series after `npm run make --` limit the work to these. Needs Chromium and Debian's ffmpeg.
 */
import { openStage } from './browser'
import { makeFilms } from './films'
import { makePictures } from './pictures'

const wanted = process.argv.slice(2)
const only = (name: string) => wanted.length === 0 || wanted.includes(name)

const make = async () => {
  const stages = await Promise.all(Array.from({ length: 4 }, openStage))
  await makePictures(stages, only)
  await makeFilms(stages, only)
  await Promise.all(stages.map((stage) => stage.close()))
}

make()
