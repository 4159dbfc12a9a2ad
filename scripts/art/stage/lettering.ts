/*
 * Sets a title in the band between two heights of a scene. It tries the possible line breaks,
 * measures each line at 100 px, and takes the layout whose smallest line stays largest. The rows
 * are then drawn from top to bottom with a gradient and a shadow. Sizes are in scene units until
 * the text is drawn.
 */
import { type Frame, newCanvas } from './gl'
import { inScene, type Lettering } from './scene'

/** Returns all ways to break the words into at most `most` lines. */
const breaks = (words: string[], most: number): string[][] => {
  // Each recursion fixes the first line and breaks up the rest. Three words on at most two lines
  // give three ways, and without a limit each further word doubles the number.
  if (most === 1 || words.length === 1) return [[words.join(' ')]]
  const ways = [[words.join(' ')]]
  for (let first = 1; first < words.length; first++) {
    for (const rest of breaks(words.slice(first), most - 1))
      ways.push([words.slice(0, first).join(' '), ...rest])
  }
  return ways
}

/**
 * Shared by all titles, so its font and spacing must be set before each use.
 */
const measure = newCanvas(8, 8)
const lineGap = 0.16
/** The spaces of the font Marck Script are too wide for a title. */
const wordSpacing = (family: string) => (family === 'Marck Script' ? '-28px' : '0px')

/** Draws a title as a block: each line fills its width, unless that would make the letters too tall. */
export const drawTitle = (
  context: CanvasRenderingContext2D,
  frame: Frame,
  title: string,
  language: string,
  style: Lettering,
) => {
  const family = /[а-я]/i.test(title) ? (style.cyrillic ?? style.font) : style.font
  const text = style.upper ? title.toLocaleUpperCase(language) : title
  const width = 1.72
  const height = style.to - style.from
  measure.font = `100px "${family}"`
  measure.letterSpacing = `${(style.tracking ?? 0) * 100}px`
  measure.wordSpacing = wordSpacing(family)

  // `fit` is the size at which a line fills the width: a line of 430 px gives 1.72 / 4.3 = 0.4.
  // Short lines are capped at `contrast` times the smallest size.
  const layouts = breaks(text.split(' '), style.maxLines ?? 4).map((lines) => {
    const sizes = lines.map((line) => {
      const box = measure.measureText(line)
      return {
        line,
        fit: width / (box.width / 100),
        tall: box.actualBoundingBoxAscent / 100,
        deep: box.actualBoundingBoxDescent / 100,
      }
    })
    const smallest = Math.min(...sizes.map((size) => size.fit))
    const rows = sizes.map((size) => ({
      ...size,
      size: Math.min(size.fit, smallest * (style.contrast ?? 2.1)),
    }))
    const last = rows[rows.length - 1]
    // Must match the steps of `y` below. The last row gets its full depth and no gap.
    const total =
      rows.reduce((sum, row) => sum + row.size * (row.tall + row.deep * 0.6 + lineGap), 0) +
      (last ? last.size * (last.deep * 0.4 - lineGap) : 0)
    const shrink = Math.min(1, height / total)
    return {
      rows: rows.map((row) => ({ ...row, size: row.size * shrink })),
      total: total * shrink,
      worth: smallest * shrink,
    }
  })
  // On a tie the earlier layout wins.
  const best = layouts.reduce((a, b) => (b.worth > a.worth ? b : a))

  inScene(context, frame, () => {
    // Turns the y axis downwards, as text needs, so the height `to` now lies at `-to`.
    context.scale(1, -1)
    // The shift keeps the middle of the band in place while the rest leans.
    if (style.slant) context.transform(1, 0, -style.slant, 1, (-style.slant * (style.from + style.to)) / 2, 0)
    context.textAlign = 'center'
    let y = -style.from - (height - best.total) / 2 - best.total
    for (const row of best.rows) {
      y += row.size * row.tall
      // Canvas rounds font sizes to whole pixels, so draw the text large and scale it down.
      context.save()
      context.translate(0, y)
      context.scale(row.size / 100, row.size / 100)
      context.font = `100px "${family}"`
      context.letterSpacing = `${(style.tracking ?? 0) * 100}px`
      context.wordSpacing = wordSpacing(family)
      const fill = context.createLinearGradient(0, -row.tall * 100, 0, 0)
      fill.addColorStop(0, style.colors[0])
      fill.addColorStop(1, style.colors[1])
      context.fillStyle = fill
      context.shadowColor = style.glow ?? 'rgba(0,0,0,.65)'
      // Canvas doesn't scale shadows with the transform, so the blur is in pixels of the frame.
      context.shadowBlur = (style.glow ? 0.09 : 0.035) * frame.width
      // Tracking also follows the last letter, so half of it is added to centre the visible text.
      context.fillText(row.line, ((style.tracking ?? 0) * 100) / 2, 0)
      context.restore()
      y += row.size * (row.deep * 0.6 + lineGap)
    }
  })
}
