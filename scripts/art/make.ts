/**
 * Draws all pictures and clips of the seed series and of the app: `npm ci && npm run make` in this folder. That takes
 * hours; `npm run make -- moonbound moonbound_2` draws only these series. Needs Chromium and ffmpeg.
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
