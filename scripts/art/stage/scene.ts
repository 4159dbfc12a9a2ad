import { paintBack, paintFront } from './backdrop'
import { type Frame, newCanvas } from './gl'
import { drawPerson, type Light, type Person } from './people'

export type Actor = Person & {
  /** In thousandths of the picture's width. */
  blur?: number
  opacity?: number
  /** Fades out between these two heights. */
  fade?: [number, number]
}

export type Lettering = {
  font: string
  /** Where Cyrillic letters come from, if `font` has none. */
  cyrillic?: string
  upper?: true
  colors: [string, string]
  /** Bottom and top of the block in the scene. */
  from: number
  to: number
  maxLines?: number
  /** How much taller than the smallest line another may be; 2.1 unless given. */
  contrast?: number
  tracking?: number
  glow?: string
  slant?: number
}

/** The cover shows from -1 to 1 across and from -1.43 to 1.43 upwards. */
export type Scene = {
  back: string
  people: Actor[]
  front?: string
  light: Light
  /** The ground under the lettering. */
  shade: string
  lettering: Lettering
  /** Things that are drawn by hand between people and front. */
  extras?: (context: CanvasRenderingContext2D) => void
}

/** Draws in the scene's own units, y upwards. */
export const inScene = (context: CanvasRenderingContext2D, frame: Frame, draw: () => void) => {
  const unit = frame.width / 2 / frame.half
  context.save()
  context.translate(frame.width / 2, frame.height / 2)
  context.scale(unit, -unit)
  context.translate(-frame.x, -frame.y)
  draw()
  context.restore()
}

export const drawActor = (actor: Actor, light: Light, frame: Frame) => {
  const picture = newCanvas(frame.width, frame.height)
  if (actor.blur) picture.filter = `blur(${(actor.blur * frame.width) / 1000 / frame.half}px)`
  picture.globalAlpha = actor.opacity ?? 1
  picture.drawImage(drawPerson(actor, light, frame), 0, 0)
  picture.filter = 'none'
  picture.globalAlpha = 1
  if (actor.fade) {
    const [gone, whole] = actor.fade
    picture.globalCompositeOperation = 'destination-in'
    inScene(picture, frame, () => {
      const gradient = picture.createLinearGradient(0, gone, 0, whole)
      gradient.addColorStop(0, 'transparent')
      gradient.addColorStop(1, 'black')
      picture.fillStyle = gradient
      picture.fillRect(-9, -9, 18, 18)
    })
  }
  return picture.canvas
}

/** Snow, petals and sparks leave the faces free. */
export const drawFront = (scene: Scene, front: string, frame: Frame, time = 0, detail = 2) => {
  const picture = newCanvas(frame.width, frame.height)
  picture.drawImage(paintFront(front, frame, time, detail), 0, 0)
  picture.globalCompositeOperation = 'destination-out'
  inScene(picture, frame, () => {
    for (const { x, y, size, hair } of scene.people) {
      if (hair === 'wolf') continue
      const face = picture.createRadialGradient(x, y - size * 0.25, 0, x, y - size * 0.25, size * 1.15)
      face.addColorStop(0, 'rgba(0,0,0,.95)')
      face.addColorStop(0.7, 'rgba(0,0,0,.85)')
      face.addColorStop(1, 'transparent')
      picture.fillStyle = face
      picture.fillRect(x - 2, y - 2, 4, 4)
    }
  })
  return picture.canvas
}

export const drawScene = (scene: Scene, frame: Frame, time = 0) => {
  const picture = newCanvas(frame.width, frame.height)
  picture.drawImage(paintBack(scene.back, frame, time), 0, 0)
  for (const actor of scene.people) picture.drawImage(drawActor(actor, scene.light, frame), 0, 0)
  if (scene.extras) inScene(picture, frame, () => scene.extras?.(picture))
  if (scene.front) picture.drawImage(drawFront(scene, scene.front, frame, time), 0, 0)
  return picture
}

/** Darkens the picture downwards from `to`, fully at `from`: under lettering, or where it ends. */
export const shadeBelow = (
  picture: CanvasRenderingContext2D,
  frame: Frame,
  shade: string,
  from: number,
  to: number,
) =>
  inScene(picture, frame, () => {
    const ground = picture.createLinearGradient(0, to, 0, from)
    ground.addColorStop(0, `${shade}00`)
    ground.addColorStop(0.55, `${shade}c8`)
    ground.addColorStop(1, `${shade}f4`)
    picture.fillStyle = ground
    picture.fillRect(frame.x - 3, from - 2, 6, to - from + 2)
  })
