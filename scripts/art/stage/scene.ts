import { paintBack, paintFront } from './backdrop'
import { type Frame, newCanvas } from './gl'
import { drawPerson, type Light, type Person } from './people'

export type Actor = Person & {
  /** Fades out between these two heights. */
  fade?: [number, number]
  /** Painted with light inside the person's outline, as on a film that was exposed twice. */
  inside?: string
  /** Height of a floor that mirrors the person. */
  floor?: number
  /** What the person wears or holds, drawn by hand. */
  extras?: (context: CanvasRenderingContext2D) => void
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
  /** What films show after the whole: middle and half width. */
  details: { x: number; y: number; half: number }[]
  light: Light
  /** The ground under the lettering. */
  shade: string
  lettering: Lettering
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

/** Snow, petals and sparks leave the faces free. */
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

/** The light that a lens spreads from bright places over what stands before them: to be screened over the picture. */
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

/** A lens is darker in its corners: to be multiplied with the picture. */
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

/** A scene from back to front; `times` are those of its snow or rain. The larger a person, the nearer. */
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
