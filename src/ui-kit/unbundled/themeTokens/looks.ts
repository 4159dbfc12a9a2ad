// Design tokens of the reading apps Morvela and Tavlen, each in a dark and a light variant.

export interface ShadowLayer {
  color: string
  type: 'dropShadow'
  x: number
  y: number
  blur: number
  spread: number
}

const mapValues = <Name extends string, Value, Result>(
  values: Record<Name, Value>,
  change: (value: Value) => Result,
) =>
  Object.fromEntries(Object.entries<Value>(values).map(([name, value]) => [name, change(value)])) as Record<
    Name,
    Result
  >

/** Returns an object with the colours under the keys 100, 200 and so on. */
const scale = (colors: string): Readonly<Record<number, string>> =>
  Object.fromEntries(colors.split(' ').map((color, index) => [(index + 1) * 100, color]))

const fontWeight = { light: 200, normal: 400, semibold: 600, bold: 700 }

const shadow = (y: number, blur: number, color = '#00000036'): ShadowLayer[] => [
  { color, type: 'dropShadow', x: 0, y, blur, spread: 0 },
]

interface Product<Spacing, Size extends string> {
  neutral: Readonly<Record<number, string>>
  primary: Readonly<Record<number, string>>
  spacing: Spacing
  /** Font size and line height. */
  sizes: Record<Size, readonly number[]>
  /** Width of the breakpoint `sm`. */
  phoneWidth: number
}

/** The neutral colours of texts, backgrounds and borders. The numbers are keys of `neutral`, such as 300. */
interface Variant<Text extends string> {
  text: Record<Text, number>
  bg: Record<'body' | 'bodyBold' | 'bodyBolder' | 'inverseSubtler' | 'inverseSubtle' | 'inverse', number>
  border: Record<'bold' | 'default' | 'subtle' | 'subtler', number>
}

function createLook<Spacing, Size extends string, Text extends string>(
  { neutral, primary, spacing, sizes, phoneWidth }: Product<Spacing, Size>,
  { text, bg, border }: Variant<Text>,
) {
  const color = (step: number) => neutral[step] ?? ''
  return {
    colors: {
      text: mapValues(text, color),
      bg: mapValues(bg, color),
      border: mapValues(border, color),
      neutral,
      primary,
      warning: scale('#F6C79D #F3B57C #F0A25B #C08249 #906137'),
      error: scale('#E9999C #E2777B #DB555A #AF4448 #833336'),
    },
    borderRadius: { none: 0, sm: 4, md: 8, lg: 16, full: 1000 },
    spacing,
    fontWeight,
    typography: mapValues(sizes, ([fontSize = 0, lineHeight = 0]) =>
      mapValues(fontWeight, (weight) => ({ fontWeight: weight, lineHeight, fontSize })),
    ),
    breakpoints: { xs: 0, sm: phoneWidth, md: 768, lg: 992, xl: 1280 },
    elevation: {
      sm: shadow(1.6, 3.6),
      md: shadow(3.2, 7.2),
      lg: shadow(6.4, 14.4),
      xl: shadow(25.6, 57.6, '#00000038'),
    },
  }
}

const commonSizes = { sm: [14, 22], md: [16, 24], lg: [20, 26], xl: [24, 28], xxl: [28, 30] }

const steps = <Step extends number>(...numbers: Step[]) =>
  Object.fromEntries(numbers.map((step) => [`$${step}`, 4 * step])) as Record<`$${Step}`, number>

const reading = {
  neutral: scale('#ffffff #F8F8FB #D7D7DD #B1B1B6 #8E8E92 #67676A #444446 #212123 #1B1B1C'),
  primary: scale('#66BE9E #33A87E #00925E #00754B #005838'),
  spacing: {
    xxs: 4,
    xs: 8,
    sm: 16,
    md: 24,
    lg: 32,
    xl: 48,
    xxl: 64,
    '3xl': 86,
    none: 0,
    ...steps(0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 16, 20, 24),
  },
  sizes: { xxs: [10, 14], xs: [12, 18], ...commonSizes, '3xl': [32, 36] },
  phoneWidth: 393,
}

const tavlen = {
  neutral: scale('#ffffff #E9EAED #D4D6DB #A9ACB7 #9398A5 #686E81 #52596F #3D455D #27304B'),
  primary: scale('#9C94D5 #7B71C7 #5A4DB9 #483E94 #362E6F'),
  spacing: { xs: 4, sm: 8, md: 16, lg: 32, xl: 48, xxl: 64, none: 0 },
  sizes: { xs: [12, 20], ...commonSizes },
  phoneWidth: 375,
}

const dark = {
  text: {
    body: 100,
    bodySubtle: 300,
    bodySubtler: 500,
    inverse: 900,
    inverseSubtle: 700,
    inverseSubtler: 500,
  },
  bg: { body: 900, bodyBold: 800, bodyBolder: 700, inverseSubtler: 300, inverseSubtle: 200, inverse: 100 },
  border: { bold: 300, default: 400, subtle: 500, subtler: 700 },
}

const light = {
  text: {
    body: 900,
    bodySubtle: 700,
    bodySubtler: 500,
    inverse: 100,
    inverseSubtle: 300,
    inverseSubtler: 500,
  },
  bg: { body: 100, bodyBold: 200, bodyBolder: 300, inverseSubtler: 700, inverseSubtle: 800, inverse: 900 },
  border: { bold: 700, default: 500, subtle: 400, subtler: 300 },
}

export const looks = {
  morvelaDark: createLook(reading, { ...dark, text: { ...dark.text, reader: 100, chapterSeparator: 300 } }),
  morvelaLight: createLook(reading, {
    ...light,
    text: { ...light.text, reader: 900, chapterSeparator: 400 },
  }),
  tavlenDark: createLook(tavlen, { ...dark, border: { ...dark.border, subtler: 600 } }),
  tavlenLight: createLook(tavlen, { ...light, border: { ...light.border, bold: 600 } }),
}
