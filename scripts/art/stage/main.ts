import { type Frame, newCanvas } from './gl'
import { drawTitle } from './lettering'
import { drawPerson, type Person } from './people'
import { drawScene, inScene, type Scene } from './scene'
import { scenes } from './scenes/all'

const coverFrame = (width: number): Frame => ({ x: 0, y: 0, half: 1, width, height: Math.round(width / 0.7) })

/** Darkens the ground under the lettering. */
const shadeBelow = (picture: CanvasRenderingContext2D, frame: Frame, scene: Scene) => {
  const { from, to } = scene.lettering
  if (from > -0.6) return
  inScene(picture, frame, () => {
    const ground = picture.createLinearGradient(0, to + 0.28, 0, from + 0.1)
    ground.addColorStop(0, `${scene.shade}00`)
    ground.addColorStop(0.55, `${scene.shade}c8`)
    ground.addColorStop(1, `${scene.shade}f4`)
    picture.fillStyle = ground
    picture.fillRect(-2, from - 1, 4, to + 0.28 - from + 1)
  })
}

type Cover = { slug: string; title: string; language: string; width: number }

export const cover = ({ slug, title, language, width }: Cover) => {
  const scene = scenes[slug]
  if (!scene) throw new Error(`No scene for ${slug}`)
  const frame = coverFrame(width)
  const picture = drawScene(scene, frame)
  shadeBelow(picture, frame, scene)
  drawTitle(picture, frame, title, language, scene.lettering)
  return picture.canvas.toDataURL('image/png')
}

const light = { key: [-0.7, 0.6, 0.8], keyLight: [1.15, 0.92, 0.72], rim: [0.95, 0.2, -0.25], rimLight: [0.45, 0.7, 1.6], fill: [0.05, 0.06, 0.09] } as const

export const tryPeople = (people: Person[]) => {
  const w = 400
  const h = 560
  const columns = Math.min(4, people.length)
  const out = newCanvas(w * columns, h * Math.ceil(people.length / columns))
  out.fillStyle = '#223'
  out.fillRect(0, 0, 9999, 9999)
  people.forEach((person, i) => {
    const frame = { x: 0, y: -0.5, half: 1.5, width: w, height: h }
    out.drawImage(drawPerson(person, light as never, frame), (i % columns) * w, Math.floor(i / columns) * h)
  })
  return out.canvas.toDataURL('image/png')
}
