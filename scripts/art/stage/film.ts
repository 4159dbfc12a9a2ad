import { newCanvas } from './gl'
import { layersOf, type Scene } from './scene'

/** The centre of a shot, and half of its width. */
export type Shot = { x: number; y: number; half: number }

/** Returns the whole scene, as on the poster, and then its details. */
export const shotsOf = (scene: Scene): Shot[] => [{ x: 0, y: 0, half: 0.8 }, ...scene.details]

/** The same shots in landscape format. */
export const wideShotsOf = (scene: Scene): Shot[] => [
  { x: 0, y: 0.3, half: 1.85 },
  ...scene.details.map(({ x, y, half }) => ({ x, y, half: half * 2.2 })),
]

/** Layers are 6 % larger than the picture, so that they can move. */
const margin = 1.06

/** Draws the layers of a shot, sends their pixels, and returns their types. */
export const layOut = async (
  scene: Scene,
  shot: Shot,
  size: { width: number; height: number },
  send: (pixels: Uint8ClampedArray<ArrayBuffer>) => Promise<void>,
) => {
  const [width, height] = [Math.round(size.width * margin), Math.round(size.height * margin)]
  // Two layers of snow or rain at different times, which `camera.ts` blends into a loop.
  const layers = layersOf(scene, { ...shot, half: shot.half * margin, width, height, detail: 1.25 }, [0, 40])
  for (const { canvas } of layers) {
    const picture = newCanvas(width, height)
    picture.drawImage(canvas, 0, 0)
    await send(picture.getImageData(0, 0, width, height).data as Uint8ClampedArray<ArrayBuffer>)
  }
  return { width, height, layers: layers.map(({ kind, depth }) => ({ kind, depth })) }
}
