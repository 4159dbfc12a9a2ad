import { morvelaTokens, qnvTokens, type TokenSet } from './tokens'

/**
 * Each theme key with its colour token in the dark and in the light theme. A number after a token is its opacity, and
 * values that start with "#" are plain colours.
 */
const roles = {
  background: ['neutral900', 'neutral100'],
  backgroundSubtle: ['neutral800', 'neutral200'],
  borderColor: ['neutral400', 'neutral500'],
  color: ['neutral100', 'neutral900'],
  shadowColor: ['transparent', 'transparent'],
  placeholderColor: ['neutral100', 'transparent'],
  primary: ['primary300', 'primary300'],
  primary100: ['primary100', 'primary100'],
  primary200: ['primary200', 'primary200'],
  primary300: ['primary300', 'primary300'],
  primary400: ['primary400', 'primary400'],
  primary500: ['primary500', 'primary500'],
  neutral100: ['neutral100', 'neutral100'],
  neutral200: ['neutral200', 'neutral200'],
  neutral300: ['neutral300', 'neutral300'],
  neutral400: ['neutral400', 'neutral400'],
  neutral500: ['neutral500', 'neutral500'],
  neutral600: ['neutral600', 'neutral600'],
  neutral700: ['neutral700', 'neutral700'],
  neutral800: ['neutral800', 'neutral800'],
  neutral900: ['neutral900', 'neutral900'],
  warning100: ['warning100', 'warning100'],
  warning200: ['warning200', 'warning200'],
  warning300: ['warning300', 'warning300'],
  warning400: ['warning400', 'warning400'],
  warning500: ['warning500', 'warning500'],
  error100: ['error100', 'error100'],
  error200: ['error200', 'error200'],
  error300: ['error300', 'error300'],
  error400: ['error400', 'error400'],
  error500: ['error500', 'error500'],
  buttonPrimaryDisabled: ['buttonPrimaryDisabled', 'buttonPrimaryDisabled'],
  buttonGhostPressed: ['buttonGhostPressed', 'buttonGhostPressed'],
  freshGreen: ['freshGreen', 'freshGreen'],
  bg: ['neutral900', 'neutral100'],
  bgBody: ['surfaceBgBody', 'surfaceBgBody'],
  bgBold: ['neutral800', 'neutral200'],
  bgBolder: ['neutral700', 'neutral300'],
  bgFull: ['neutral1000', 'neutral100'],
  brandPrimary: ['primary300', 'primary300'],
  brandPink: ['pink400', 'pink400'],
  brandPrimarySilent: ['#003321', 'primary300'],
  brandPrimaryMinimal: ['#001811', 'primary200'],
  brandSecondary: ['secondary500', 'secondary500'],
  interactive: ['tertiary600', 'tertiary600'],
  interactiveSilent: ['tertiary900', 'tertiary300'],
  interactiveSecondary: ['5A6EFC', '5A6EFC'],
  accent: ['D2FF72', 'D2FF72'],
  accentSecondary: ['25DD49', '25DD49'],
  success: ['primary300', 'primary300'],
  successSilent: ['primary500', 'primary400'],
  warning: ['yellow600', 'yellow600'],
  warningSilent: ['yellow800', 'neutral100'],
  critical: ['red600', 'red600'],
  criticalSilent: ['red800', 'neutral100'],
  inverse: ['neutral100', 'neutral900'],
  inverseSubtle: ['neutral200', 'neutral800'],
  inverseSubtler: ['neutral300', 'neutral700'],
  overlayMinimal: ['neutral100 0.03', 'neutral900 0.03'],
  overlaySilent: ['neutral100 0.05', 'neutral900 0.04'],
  overlaySubtler: ['neutral100 0.1', 'neutral900 0.08'],
  overlaySubtle: ['neutral100 0.15', 'neutral900 0.13'],
  overlay: ['neutral100 0.2', 'neutral900 0.18'],
  overlayBold: ['neutral100 0.3', 'neutral900 0.25'],
  overlayBolder: ['neutral100 0.4', 'neutral900 0.35'],
  overlayBlack: ['neutral100 0.6', 'neutral900 0.55'],
  overlayMax: ['neutral100 0.8', 'neutral900 0.74'],
  overlayOffsetSubtle: ['black 0.85', 'neutral900 0.13'],
  overlayOffset: ['black 0.9', 'neutral900 0.18'],
  overlayOffsetBold: ['black', 'neutral900 0.25'],
  overlayInverseSilent: ['neutral900 0.05', 'neutral100 0.05'],
  overlayInverseSubtler: ['neutral900 0.1', 'neutral100 0.1'],
  opacityPrimarySilent: ['neutral900 0.6', 'neutral100 0.6'],
  overlayPrimarySubtler: ['neutral900 0.7', 'neutral100 0.7'],
  overlayPrimarySubtle: ['neutral900 0.8', 'neutral100 0.8'],
  opacityPrimary: ['neutral900 0.9', 'neutral100 0.9'],
  opacityPrimaryBold: ['neutral900 0.95', 'neutral100 0.95'],
  opacitySecondarySilent: ['neutral700 0.6', 'neutral200 0.6'],
  opacitySecondarySubtler: ['neutral700 0.7', 'neutral200 0.7'],
  opacitySecondarySubtle: ['neutral700 0.8', 'neutral200 0.8'],
  opacitySecondary: ['neutral700 0.9', 'neutral200 0.9'],
  opacitySecondaryBold: ['neutral700 0.95', 'neutral200 0.95'],
  forcedDark: ['neutral900', 'neutral900'],
  forcedDarkOpacitySubtler: ['neutral900 0.8', 'neutral900 0.8'],
  forcedDarkOpacity: ['neutral900 0.9', 'neutral900 0.9'],
  forcedDarkOpacityBold: ['neutral900 0.95', 'neutral900 0.95'],
  textBody: ['neutral100', 'neutral900'],
  textBodySubtle: ['neutral100 0.74', 'neutral900 0.74'],
  textBodySubtler: ['neutral100 0.62', 'neutral900 0.62'],
  textBodyPlaceholder: ['neutral100 0.48', 'neutral900 0.48'],
  textBodyDisabled: ['neutral100 0.36', 'neutral900 0.36'],
  textBrandPrimary: ['primary500', 'primary300'],
  textBrandBold: ['primary400', 'primary400'],
  textBrandMax: ['primary200', '#001811'],
  textBrandSecondary: ['secondary500', 'secondary600'],
  textInteractive: ['A55DFF', '9E50FF'],
  textInteractiveSecondary: ['7283FD', '5A6EFC'],
  textAccent: ['D2FF72', 'ABFC00'],
  textAccentSecondary: ['6BDB81', '25DD49'],
  textSuccess: ['primary500', 'primary300'],
  textWarning: ['yellow500', 'yellow800'],
  textCritical: ['red500', 'red600'],
  textInverse: ['neutral900', 'neutral100'],
  textInverseSubtle: ['neutral900 0.74', 'neutral100 0.74'],
  textInverseSubtler: ['neutral900 0.62', 'neutral100 0.62'],
  textForcedLight: ['neutral100', 'neutral100'],
  textForcedLightSubtle: ['neutral100 0.74', 'neutral100 0.74'],
  textForcedDark: ['neutral900', 'neutral900'],
  textForcedDarkSubtle: ['neutral900 0.74', 'neutral900 0.74'],
  border10: ['neutral100 0.1', 'neutral1000 0.1'],
  border15: ['neutral100 0.15', 'neutral1000 0.15'],
  border20: ['neutral100 0.2', 'neutral1000 0.2'],
  border30: ['neutral100 0.3', 'neutral1000 0.3'],
  border40: ['neutral100 0.4', 'neutral1000 0.4'],
  border50: ['neutral100 0.5', 'neutral1000 0.5'],
  borderBold: ['neutral300', 'neutral700'],
  borderDefault: ['neutral400', 'neutral500'],
  borderPrimary: ['primary500', 'primary300'],
  borderSecondary: ['secondary500', 'secondary600'],
  borderMax: ['primary300', 'neutral100'],
  borderInteractive: ['tertiary500', 'tertiary600'],
  borderSuccess: ['primary500', 'primary300'],
  borderWarning: ['yellow500', 'yellow700'],
  borderCritical: ['red600', 'red700'],
  borderInverse10: ['neutral1000 0.1', 'neutral100 0.1'],
  borderInverse20: ['neutral1000 0.2', 'neutral100 0.2'],
  hover: ['neutral100 0.1', 'neutral900 0.1'],
  pressed: ['neutral100 0.15', 'neutral900 0.15'],
  inverseHover: ['neutral900 0.1', 'neutral100 0.1'],
  inversePressed: ['neutral900 0.15', 'neutral100 0.15'],
} as const

export type ThemeKey = keyof typeof roles
export type Theme = Record<ThemeKey, string>

/** Converts a hex colour to `rgba()` with the given opacity. */
export function createOpacityColorVariable(color: string, opacity: number | string) {
  const [red, green, blue] = [1, 3, 5].map((start) => Number.parseInt(color.slice(start, start + 2), 16))
  return `rgba(${red}, ${green}, ${blue}, ${opacity})`
}

function generateTheme(tokens: TokenSet, column: 0 | 1) {
  const resolve = (value: string) => {
    if (value.startsWith('#')) return value
    const [name, opacity] = value.split(' ')
    const color = tokens.color[name as keyof TokenSet['color']]
    return opacity ? createOpacityColorVariable(color, opacity) : color
  }
  return Object.fromEntries(
    Object.entries(roles).map(([key, values]) => [key, resolve(values[column])]),
  ) as Theme
}

export const generateDarkTheme = (tokens: TokenSet) => generateTheme(tokens, 0)
export const generateLightTheme = (tokens: TokenSet) => generateTheme(tokens, 1)

export const qnvThemes = { light: generateLightTheme(qnvTokens), dark: generateDarkTheme(qnvTokens) }
export const morvelaThemes = {
  light: generateLightTheme(morvelaTokens),
  dark: generateDarkTheme(morvelaTokens),
}
