import { paintBack } from './backdrop'
import { type Frame, newCanvas } from './gl'
import { type Actor, drawActor, drawFront, inScene, type Scene, shadeBelow } from './scene'

export const framesPerSecond = 24

/** Where the camera looks, and how far it sways to the sides, as a share of the picture's width. */
export type Shot = { x: number; y: number; half: number; sway: number }

const margin = 1.1

const isUpright = (actor: Actor) => Math.abs(actor.roll ?? 0) < 2

/** Height in the scene at which its people's eyes are. */
export const eyeLevel = (scene: Scene) => {
  const eyes = scene.people.filter(isUpright).map((actor) => actor.y)
  return eyes.reduce((sum, y) => sum + y, 0) / eyes.length
}

/** Below this height a shot grows dark, since people end there. */
export const groundOf = (shot: Pick<Shot, 'y' | 'half'>) => shot.y - shot.half * 0.55

/** Everybody together, which is the poster's view too, and then each face alone. */
export const shotsOf = (scene: Scene): Shot[] => [
  { x: 0, y: eyeLevel(scene) - 0.32, half: 0.84, sway: 0.02 },
  ...scene.people
    .filter((actor) => isUpright(actor) && !actor.blur)
    .map(({ x, y, size }) => ({ x: x * 0.9, y: y - size * 0.75, half: size * 1.3, sway: 0.03 })),
]

/** The same shots for a picture that lies. */
export const wideShotsOf = (scene: Scene): Shot[] => [
  { x: 0, y: eyeLevel(scene) - 0.02, half: 2.15, sway: 0.012 },
  ...scene.people
    .filter((actor) => isUpright(actor) && !actor.blur)
    .map(({ x, y, size }) => ({ x, y: y - size * 0.25, half: size * 3.1, sway: 0.016 })),
]

/**
 * Draws a shot with its layers at different depths and hands each frame over as raw pixels. The last frame
 * leads back to the first, so that the film can run in a loop.
 */
export const playShot = async (
  scene: Scene,
  shot: Shot,
  seconds: number,
  size: { width: number; height: number },
  send: (pixels: Uint8ClampedArray<ArrayBuffer>) => Promise<void>,
) => {
  const { width, height } = size
  // Layers are larger than the picture, so that they can move.
  const wide: Frame = {
    ...shot,
    half: shot.half * margin,
    width: Math.round(width * margin),
    height: Math.round(height * margin),
  }
  const back = paintBack(scene.back, wide)
  const people = scene.people.map((actor) => {
    const open = drawActor(actor, scene.light, wide)
    const canBlink = actor.hair !== 'wolf' && (actor.lids ?? 1) > 0.3
    return { open, closed: canBlink ? drawActor({ ...actor, lids: 0 }, scene.light, wide) : open }
  })
  const things = newCanvas(wide.width, wide.height)
  if (scene.extras) inScene(things, wide, () => scene.extras?.(things))
  const ground = newCanvas(width, height)
  shadeBelow(ground, { ...shot, ...size }, scene.shade, groundOf(shot) - 0.75, groundOf(shot))
  const fronts = scene.front ? [0, 1].map((i) => drawFront(scene, scene.front as string, wide, i * 40)) : []
  const picture = newCanvas(width, height)
  const total = Math.round(seconds * framesPerSecond)
  for (let i = 0; i < total; i++) {
    const turn = (i / total) * 2 * Math.PI
    const layer = (image: HTMLCanvasElement, depth: number, rise = 0) => {
      const x = (width - wide.width) / 2 + shot.sway * Math.sin(turn) * depth * width
      picture.drawImage(image, x, (height - wide.height) / 2 + rise)
    }
    layer(back, 0.3)
    people.forEach((person, index) => {
      const blink = Math.abs(i - total * (0.35 + 0.3 * index)) < 2
      layer(
        blink ? person.closed : person.open,
        0.6 + 0.4 * index,
        Math.sin(turn + index * 2) * 0.002 * height,
      )
    })
    layer(things.canvas, 0.6 + 0.4 * (people.length - 1))
    // Snow, rain and sparks: two sheets that fade into each other while they move.
    fronts.forEach((front, index) => {
      const age = (i / total + index / 2) % 1
      picture.globalAlpha = Math.sin(age * Math.PI)
      layer(front, 1.3, (age - 0.5) * 0.08 * height)
      picture.globalAlpha = 1
    })
    picture.drawImage(ground.canvas, 0, 0)
    await send(picture.getImageData(0, 0, width, height).data as Uint8ClampedArray<ArrayBuffer>)
  }
}
