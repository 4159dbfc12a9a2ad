/*
 * Defines the font sizes and derives the line heights and font faces of headings and body text
 * from them.
 */
import { FONT_FAMILY } from '@/state/appConstants'

export const fontSizeTokens = {
  $xxs: 10,
  $xs: 12,
  $sm: 13,
  $md: 14,
  true: 14,
  $lg: 16,
  $xl: 20,
  $xxl: 24,
  $2xl: 24,
  $3xl: 28,
  $4xl: 32,
}

/** Font sizes that only `Badge` uses. */
export const fontSizeTokensV2 = {
  $xxs: 10,
  $xs: 12,
  $sm: 14,
  true: 14,
  $md: 16,
  $lg: 20,
  $xl: 24,
  $2xl: 28,
  $3xl: 32,
}

/**
 * `true` is a second name for the 14 of `$md` and can't be chosen as a text size.
 */
export type FontSize = Exclude<keyof typeof fontSizeTokens, 'true'>

/**
 * Keeps the names of the sizes, so one name finds both values: `$md` with a factor of 1.6 gives
 * 22.4.
 */
export const generateLineHeightTokens = <Sizes extends Record<string, number>>(
  sizes: Sizes,
  factor: number,
) =>
  Object.fromEntries(Object.entries(sizes).map(([name, size]) => [name, size * factor])) as Record<
    keyof Sizes,
    number
  >

interface Font {
  size: typeof fontSizeTokens
  lineHeight: typeof fontSizeTokens
  face: { normal: string; bold: string }
}

/**
 * `settings` is spread last, so the line heights of `body` replace the default factor of 1.3.
 */
export const getDefaultFont = (settings: Pick<Font, 'face'> & Partial<Font>): Font => ({
  size: fontSizeTokens,
  lineHeight: generateLineHeightTokens(fontSizeTokens, 1.3),
  ...settings,
})

export const fonts = {
  heading: getDefaultFont({ face: { normal: FONT_FAMILY.Regular, bold: FONT_FAMILY.ExtraBold } }),
  body: getDefaultFont({
    face: { normal: FONT_FAMILY.Regular, bold: FONT_FAMILY.Bold },
    lineHeight: generateLineHeightTokens(fontSizeTokens, 1.6),
  }),
}
