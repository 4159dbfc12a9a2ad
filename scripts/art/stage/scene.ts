import { paintBack, paintFront } from './backdrop'
import { type Frame, newCanvas } from './gl'
import { drawPerson, type Light, type Person } from './people'

export type Actor = Person & {
  /** Heights between which the person fades out: invisible at the first, opaque at the second. */
  fade?: [number, number]
  /** GLSL for a picture inside the person's outline, like a double exposure. */
  inside?: string
  /** Height of the reflecting floor. */
  floor?: number
  /** Draws what the person wears or holds. */
  extras?: (context: CanvasRenderingContext2D) => void
}

export type Lettering = {
  font: string
  /** Font for Cyrillic letters, if `font` has none. */
  cyrillic?: string
  upper?: true
  colors: [string, string]
  /** Bottom and top of the title in the scene. */
  from: number
  to: number
  maxLines?: number
  /** Maximum ratio between the heights of two lines. Default: 2.1. */
  contrast?: number
  tracking?: number
  glow?: string
  slant?: number
}

/** The cover shows x from -1 to 1 and y from -1.43 to 1.43. */
export type Scene = {
  back: string
  people: Actor[]
  front?: string
  /** Details that clips show after the whole scene: their centre and half of their width. */
  details: { x: number; y: number; half: number }[]
  light: Light
  /** Background colour of the title. */
  shade: string
  lettering: Lettering
}

/** Draws in scene coordinates, with y pointing up. */
export const inScene = (context: CanvasRenderingContext2D, frame: Frame, draw: () => void) => {
  const unit = frame.width / 2 / frame.half
  context.save()
  context.translate(frame.width / 2, frame.height / 2)
  context.scale(unit, -unit)
  context.translate(-frame.x, -frame.y)
  draw()
  context.restore()
}

const drawActor = (actor: Actor, light: Light, frame: Frame) => {
  const picture = newCanvas(frame.width, frame.height)
  picture.drawImage(drawPerson(actor, light, frame), 0, 0)
  if (actor.inside) {
    const film = newCanvas(frame.width, frame.height)
    film.drawImage(paintBack(actor.inside, frame), 0, 0)
    film.globalCompositeOperation = 'destination-in'
    film.drawImage(picture.canvas, 0, 0)
    picture.globalCompositeOperation = 'screen'
    picture.drawImage(film.canvas, 0, 0)
  }
  picture.globalCompositeOperation = 'source-over'
  if (actor.extras) inScene(picture, frame, () => actor.extras?.(picture))
  if (actor.floor !== undefined) {
    const floor = frame.height - ((actor.floor - frame.y) * frame.width) / frame.half
    picture.globalCompositeOperation = 'destination-over'
    picture.globalAlpha = 0.35
    picture.setTransform(1, 0, 0, -1, 0, floor)
    picture.drawImage(picture.canvas, 0, 0)
    picture.resetTransform()
    picture.globalAlpha = 1
  }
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

/** Draws snow, petals or sparks, except over faces. */
const drawFront = (scene: Scene, front: string, frame: Frame, time: number) => {
  const picture = newCanvas(frame.width, frame.height)
  picture.drawImage(paintFront(front, frame, time), 0, 0)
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

/** Returns the lens glare of bright areas. Draw it with the blend mode "screen". */
const glareOf = (canvas: HTMLCanvasElement) => {
  const { width, height } = canvas
  const small = newCanvas(Math.round(width / 8), Math.round(height / 8))
  small.filter = `brightness(.9) contrast(1.5) blur(${width / 180}px)`
  small.globalAlpha = 0.42
  small.drawImage(canvas, 0, 0, small.canvas.width, small.canvas.height)
  const glare = newCanvas(width, height)
  glare.fillRect(0, 0, width, height)
  glare.drawImage(small.canvas, 0, 0, width, height)
  return glare.canvas
}

/** Returns a vignette. Draw it with the blend mode "multiply". */
const cornersOf = ({ width, height }: HTMLCanvasElement) => {
  const corners = newCanvas(width, height)
  const [x, y] = [width / 2, height * 0.46]
  const shade = corners.createRadialGradient(x, y, height * 0.3, x, y, Math.hypot(width, height) * 0.6)
  shade.addColorStop(0, '#ffffff')
  shade.addColorStop(1, '#807c84')
  corners.fillStyle = shade
  corners.fillRect(0, 0, width, height)
  return corners.canvas
}

export type Layer = {
  canvas: HTMLCanvasElement
  kind: 'back' | 'person' | 'front' | 'glare' | 'corners'
  depth: number
}

/**
 * Returns the layers of a scene from back to front, with one layer of snow or rain for each of the `times`. Larger
 * people are treated as nearer.
 */
export const layersOf = (scene: Scene, frame: Frame, times = [0]): Layer[] => {
  const { back, people, front, light } = scene
  const layers: Layer[] = [
    { kind: 'back', canvas: paintBack(back, frame), depth: 0.25 },
    ...people.map((actor) => ({
      kind: 'person' as const,
      canvas: drawActor(actor, light, frame),
      depth: 0.25 + 1.4 * actor.size,
    })),
    ...(front ? times : []).map((time) => ({
      kind: 'front' as const,
      canvas: drawFront(scene, front as string, frame, time),
      depth: 1.2,
    })),
  ]
  const picture = newCanvas(frame.width, frame.height)
  for (const { canvas } of layers) picture.drawImage(canvas, 0, 0)
  return [
    ...layers,
    { kind: 'glare', canvas: glareOf(picture.canvas), depth: 0 },
    { kind: 'corners', canvas: cornersOf(picture.canvas), depth: 0 },
  ]
}

export const drawScene = (scene: Scene, frame: Frame) => {
  const picture = newCanvas(frame.width, frame.height)
  for (const { canvas, kind } of layersOf(scene, frame)) {
    picture.globalCompositeOperation =
      kind === 'glare' ? 'screen' : kind === 'corners' ? 'multiply' : 'source-over'
    picture.drawImage(canvas, 0, 0)
  }
  picture.globalCompositeOperation = 'source-over'
  return picture
}

/** Darkens the picture with a gradient: not at all at the height `to`, and fully at `from`. */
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
