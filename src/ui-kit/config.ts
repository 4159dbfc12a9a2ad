import { fonts } from './fonts'
import { qnvThemes } from './themes'
import { qnvTokens } from './tokens'

/** Fonts, tokens and theme of the kit. The app is always dark. */
export const qnvThemeConfig = {
  fonts,
  tokens: qnvTokens,
  theme: qnvThemes.dark,
  defaultFont: 'body',
  shorthands: {
    p: 'padding',
    px: 'paddingHorizontal',
    py: 'paddingVertical',
    pl: 'paddingLeft',
    mx: 'marginHorizontal',
    mb: 'marginBottom',
    w: 'width',
    weight: 'fontWeight',
  },
} as const
