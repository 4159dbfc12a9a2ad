import type { Layers } from './browser'
import type { Size } from './clips'

/** Sideways movement of the camera, as a fraction of the picture's width. */
const sway = 0.022

/** Multiplies the colours by their opacity, which interpolation between pixels needs. */
const premultiply = (pixels: Buffer) => {
  for (let i = 0; i < pixels.length; i += 4) {
    const alpha = pixels[i + 3]
    if (alpha === 255) continue
    for (let c = i; c < i + 3; c++) pixels[c] = (pixels[c] * alpha) / 255
  }
  return pixels
}

/**
 * Yields the frames of a shot with a slow camera movement, in which near layers move further than distant ones. The
 * shot loops without a jump.
 */
export function* film(
  { width: wide, height: tall, layers }: Layers,
  { width, height }: Size,
  frames: number,
) {
  const moving = layers
    .filter(({ kind }) => kind !== 'glare' && kind !== 'corners')
    .map((layer) => ({ ...layer, pixels: premultiply(layer.pixels) }))
  const pixelsOf = (wanted: string) => layers.find(({ kind }) => kind === wanted)?.pixels as Buffer
  const [glare, corners] = [pixelsOf('glare'), pixelsOf('corners')]
  const [left, top] = [(wide - width) >> 1, (tall - height) >> 1]
  const light = new Float32Array(width * height * 3)

  /** Draws a layer over the picture, with subpixel movement. */
  const add = (pixels: Buffer, moveX: number, moveY: number, strength: number) => {
    const [x0, y0] = [left - moveX, top - moveY]
    const [column, row] = [Math.floor(x0), Math.floor(y0)]
    const [right, lower] = [x0 - column, y0 - row]
    const weights = [(1 - right) * (1 - lower), right * (1 - lower), (1 - right) * lower, right * lower]
    const [a, b, c, d] = weights.map((weight) => weight * strength) as [number, number, number, number]
    const down = wide * 4
    for (let y = 0, to = 0; y < height; y++) {
      let at = ((y + row) * wide + column) * 4
      for (let x = 0; x < width; x++, at += 4, to += 3) {
        const alpha =
          a * pixels[at + 3] + b * pixels[at + 7] + c * pixels[at + down + 3] + d * pixels[at + down + 7]
        if (alpha === 0) continue
        const rest = 1 - alpha / 255
        for (let i = 0; i < 3; i++) {
          const from = at + i
          light[to + i] =
            a * pixels[from] +
            b * pixels[from + 4] +
            c * pixels[from + down] +
            d * pixels[from + down + 4] +
            light[to + i] * rest
        }
      }
    }
  }

  for (let frame = 0; frame < frames; frame++) {
    const turn = frame / frames
    const side = sway * width * Math.sin(turn * 2 * Math.PI)
    let sheet = 0
    for (const { kind, depth, pixels } of moving) {
      if (kind === 'front') {
        const age = (turn + sheet++ / 2) % 1
        add(pixels, side * depth, (age - 0.5) * 0.05 * height, Math.sin(age * Math.PI))
      } else add(pixels, side * depth, 0, 1)
    }
    const picture = Buffer.alloc(width * height * 3)
    for (let y = 0, to = 0; y < height; y++) {
      let at = ((y + top) * wide + left) * 4
      for (let x = 0; x < width; x++, at += 4) {
        for (let c = 0; c < 3; c++, to++) {
          const shine = glare[at + c]
          picture[to] = ((shine + light[to] * (1 - shine / 255)) * corners[at + c]) / 255 + 0.5
        }
      }
    }
    yield picture
  }
}
