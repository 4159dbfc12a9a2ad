import { layOut, type Shot, shotsOf, wideShotsOf } from './film'
import { type Frame, newCanvas } from './gl'
import { drawTitle } from './lettering'
import { drawMark, drawPlaceholder } from './mark'
import { drawScene, type Scene, shadeBelow } from './scene'
import { scenes } from './scenes/all'

const sceneOf = (name: string): Scene => {
  const scene = scenes[name]
  if (!scene) throw new Error(`No scene is drawn for ${name}`)
  return scene
}

const encode = async (canvas: HTMLCanvasElement, type: 'image/webp' | 'image/png', quality?: number) => {
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, quality))
  const bytes = new Uint8Array(await (blob as Blob).arrayBuffer())
  let text = ''
  for (let i = 0; i < bytes.length; i += 0x8000) text += String.fromCharCode(...bytes.subarray(i, i + 0x8000))
  return btoa(text)
}

type Covers = { name: string; titles: Record<string, string>; smallWidth: number }

/** Draws the carousel's picture, and a cover for each title: large for shelves, small for the onboarding wall. */
export const covers = async ({ name, titles, smallWidth }: Covers) => {
  const scene = sceneOf(name)
  const whole = drawScene(scene, { x: 0, y: 0, half: 1.02, width: 780, height: 1114, detail: 1.25 }).canvas
  // The carousel's picture has no title, because the carousel shows its own text in the lower part.
  const promo = newCanvas(780, 840)
  promo.drawImage(whole, 0, 0)

  const frame: Frame = { x: 0, y: 0, half: 1, width: 480, height: 686 }
  const art = newCanvas(frame.width, frame.height)
  const [width, height] = [frame.width * 1.02, (frame.width * 1.02 * whole.height) / whole.width]
  art.drawImage(whole, (frame.width - width) / 2, (frame.height - height) / 2, width, height)
  const { from, to } = scene.lettering
  if (from < -0.6) shadeBelow(art, frame, scene.shade, from + 0.1, to + 0.28)
  const made: Record<string, { large: string; small: string }> = {}
  for (const [language, title] of Object.entries(titles)) {
    const picture = newCanvas(frame.width, frame.height)
    picture.drawImage(art.canvas, 0, 0)
    drawTitle(picture, frame, title, language, scene.lettering)
    // The covers on the onboarding wall are slightly wider than those on shelves.
    const smallHeight = Math.round(smallWidth / (51 / 71))
    const reduced = newCanvas(smallWidth, smallHeight)
    const shown = frame.width / (51 / 71)
    const top = (frame.height - shown) / 2
    reduced.drawImage(picture.canvas, 0, top, frame.width, shown, 0, 0, smallWidth, smallHeight)
    made[language] = {
      large: await encode(picture.canvas, 'image/webp', 0.74),
      small: await encode(reduced.canvas, 'image/webp', 0.74),
    }
  }
  return { promo: await encode(promo.canvas, 'image/webp', 0.8), covers: made }
}

type Still = { name: string; frame: Frame; quality: number }

/** Draws a part of a scene without its title. */
export const still = ({ name, frame, quality }: Still) =>
  encode(drawScene(sceneOf(name), frame).canvas, 'image/webp', quality)

/** Returns the shots of a scene in both formats. */
export const views = (name: string) => {
  const scene = sceneOf(name)
  return { shots: shotsOf(scene), wideShots: wideShotsOf(scene) }
}

type Card = { name: string; title: string; caption: string; width: number; height: number; isLarge?: boolean }

/** Draws the title and the episode number for a clip, on a transparent background. */
export const card = ({ name, title, caption, width, height, isLarge = false }: Card) => {
  const { lettering } = sceneOf(name)
  const picture = newCanvas(width, height)
  const top = height / width
  const frame: Frame = { x: 0, y: 0, half: 1, width, height }
  const isLow = isLarge || width > height
  const space = isLarge ? 0.36 : 0.11
  const to = isLow ? space - 0.74 : 0.79
  // Draw the title twice, to make its shadow strong enough for bright pictures.
  for (let i = 0; i < 2; i++)
    drawTitle(picture, frame, title, 'en', {
      ...lettering,
      from: (to - space) * top,
      to: to * top,
      glow: lettering.glow ?? 'rgba(0,0,0,.7)',
    })
  picture.font = `${Math.round(Math.max(width, height) * 0.022)}px Jakarta`
  picture.letterSpacing = `${Math.round(height * 0.005)}px`
  picture.textAlign = 'center'
  picture.fillStyle = '#ffffff'
  picture.shadowColor = 'rgba(0,0,0,.8)'
  picture.shadowBlur = height * 0.012
  picture.fillText(caption.toUpperCase(), width / 2, height * (isLow ? 0.92 : 0.195))
  return encode(picture.canvas, 'image/png')
}

export const icon = (options: Parameters<typeof drawMark>[0]) => encode(drawMark(options), 'image/png')

export const placeholder = () => encode(drawPlaceholder(280, 400), 'image/webp', 0.8)

type Film = { name: string; shot: Shot; width: number; height: number }

/** Posts the layers of a shot to the server of this page. */
export const film = ({ name, shot, width, height }: Film) =>
  layOut(sceneOf(name), shot, { width, height }, async (body) => {
    await fetch('/', { method: 'POST', body })
  })
