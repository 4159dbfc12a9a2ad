import { newCanvas } from './gl'
import { layersOf, type Scene } from './scene'

/** The middle of what a shot shows, and half its width. */
export type Shot = { x: number; y: number; half: number }

/** The whole scene, which is the poster's view too, and then its details. */
export const shotsOf = (scene: Scene): Shot[] => [{ x: 0, y: 0, half: 0.8 }, ...scene.details]

/** The same shots for a picture that lies. */
export const wideShotsOf = (scene: Scene): Shot[] => [
  { x: 0, y: 0.3, half: 1.85 },
  ...scene.details.map(({ x, y, half }) => ({ x, y, half: half * 2.2 })),
]

/** Layers are larger than the picture, so that they can move. */
const margin = 1.06

/** Hands over a shot's layers as raw pixels, and tells what they are. */
export const layOut = async (
  scene: Scene,
  shot: Shot,
  size: { width: number; height: number },
  send: (pixels: Uint8ClampedArray<ArrayBuffer>) => Promise<void>,
) => {
  const [width, height] = [Math.round(size.width * margin), Math.round(size.height * margin)]
  // Two sheets of snow or rain, which fade into each other while they fall.
  const layers = layersOf(scene, { ...shot, half: shot.half * margin, width, height, detail: 1.25 }, [0, 40])
  for (const { canvas } of layers) {
    const picture = newCanvas(width, height)
    picture.drawImage(canvas, 0, 0)
    await send(picture.getImageData(0, 0, width, height).data as Uint8ClampedArray<ArrayBuffer>)
  }
  return { width, height, layers: layers.map(({ kind, depth }) => ({ kind, depth })) }
}
