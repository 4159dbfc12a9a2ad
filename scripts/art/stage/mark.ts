/*
 * Draws the logo from a single path, either as an icon or as a grey placeholder on a gradient.
 * Both fill the background in pixels first, and only then switch to the coordinates of the path.
 */
import { newCanvas } from './gl'

/** The app's logo, as a path on a canvas of 512 by 512. */
const mark =
  'M40 410V196A124 124 0 0 1 256 119A124 124 0 0 1 472 196V280C472 300 458 318 440 328L258 436C236 449 208 433 208 407V196a44 44 0 0 0 -88 0V410a40 40 0 0 1 -80 0ZM288 196V330L384 273Q392 268 392 258V196a52 52 0 0 0 -104 0Z'

/**
 * `share` is the part of the picture's size that the path's 512 units take up.
 */
type Icon = { size: number; share: number; ground?: boolean; isWhite?: boolean }

/** Draws the logo, with or without the app's dark background. */
export const drawMark = ({ size, share, ground = false, isWhite = false }: Icon) => {
  const picture = newCanvas(size, size)
  if (ground) {
    picture.fillStyle = '#171717'
    picture.fillRect(0, 0, size, size)
  }
  const scale = (size * share) / 512
  // Puts the point (256, 258) of the path in the middle. A size of 512 and a share of 0.5 give a
  // scale of 0.5 and a shift of (128, 127).
  picture.translate(size / 2 - 256 * scale, size / 2 - 258 * scale)
  picture.scale(scale, scale)
  // These are coordinates of the path, so the gradient scales with the logo.
  const pink = picture.createLinearGradient(0, 60, 0, 450)
  pink.addColorStop(0, '#ff6db4')
  pink.addColorStop(1, '#ea3694')
  picture.fillStyle = isWhite ? '#fff' : pink
  // The even-odd rule cuts out the inner outline, whatever its direction.
  picture.fill(new Path2D(mark), 'evenodd')
  return picture.canvas
}

/** Draws the placeholder for covers that can't be loaded. */
export const drawPlaceholder = (width: number, height: number) => {
  const picture = newCanvas(width, height)
  const ground = picture.createLinearGradient(0, 0, 0, height)
  ground.addColorStop(0, '#35323a')
  ground.addColorStop(1, '#1b1a1d')
  picture.fillStyle = ground
  picture.fillRect(0, 0, width, height)
  const scale = (width * 0.3) / 512
  picture.translate(width / 2 - 256 * scale, height / 2 - 258 * scale)
  picture.scale(scale, scale)
  picture.fillStyle = '#56525e'
  picture.fill(new Path2D(mark), 'evenodd')
  return picture.canvas
}
