/**
 * Builds the colour scales of the kit from compact strings. `palette` pairs the colours with the
 * steps by position, so each string needs exactly as many colours as its list has steps. The cast
 * to `Record` means that the compiler doesn't notice a difference.
 */
const first = [100, 200, 300, 400, 500] as const
const later = [600, 700, 800, 900, 1000] as const
const all = [...first, ...later] as const
/**
 * Nine steps without 100: the first colour of such a palette belongs to 200, as in `secondary200`,
 * which is #FEE7F0.
 */
const from200 = [200, 300, 400, 500, ...later] as const

/** Builds keys such as `neutral100` from the prefix and the steps. The colours go from light to dark. */
const palette = <Prefix extends string, Step extends number>(
  prefix: Prefix,
  steps: readonly Step[],
  colors: string,
) =>
  Object.fromEntries(colors.split(' ').map((color, index) => [`${prefix}${steps[index]}`, color])) as Record<
    `${Prefix}${Step}`,
    string
  >

/**
 * Shared by `parchment` and `ascent`, so a change here affects both.
 */
const sand = '#F8F7F6 #EAE6E1 #DCD6C9 #C5BDA5 #A3986C #78704A #4D482E #272417 #100F09'

export const neutralPalette = palette(
  'neutral',
  all,
  '#FFFFFF #F8F8FB #D7D7DD #B1B1B6 #8E8E92 #67676A #444446 #212123 #1B1B1C #070707',
)
/**
 * Has the same keys as `qnvPrimaryPalette`, so merging both into one object would keep just the
 * later colours.
 */
export const morvelaPrimaryPalette = palette('primary', first, '#66BE9E #33A87E #00925E #00754B #005838')
export const qnvPrimaryPalette = palette('primary', first, '#cdb9f7 #a885f2 #8251EC #6841bd #34205e')
export const secondaryPalette = palette(
  'secondary',
  from200,
  '#FEE7F0 #FCC9DD #FCA1C4 #FB6FA5 #F04285 #A2155C #451A33 #250E18 #13070C',
)
export const tertiaryPalette = palette(
  'tertiary',
  from200,
  '#EDECFD #DFDAFC #D0C2FA #AF9EE6 #9577D4 #593B91 #322249 #1C132A #0E0A15',
)
export const yellowPalette = palette(
  'yellow',
  from200,
  '#FDF2E8 #F9DCC2 #F6C79D #F3B57C #F0A25B #C08249 #906137 #422D19 #1A110A',
)
export const redPalette = palette(
  'red',
  from200,
  '#FAE6E7 #F1C0C2 #E9999C #E2777B #DB555A #AF4448 #833336 #371517 #1A0A0A',
)
export const parchmentPalette = palette('parchment', from200, sand)
export const ascentPalette = palette('ascent', from200, sand)
