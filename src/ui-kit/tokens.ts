import {
  ascentPalette,
  morvelaPrimaryPalette,
  neutralPalette,
  parchmentPalette,
  qnvPrimaryPalette,
  redPalette,
  secondaryPalette,
  tertiaryPalette,
  yellowPalette,
} from './colorPalettes'

export const radiusTokens = { $xs: 2, $sm: 4, $md: 8, $lg: 12, $xl: 24, $full: 99 }

export const spaceTokens = {
  $0: 0,
  '$0.25': 1,
  '$0.5': 2,
  $1: 4,
  $2: 8,
  $3: 12,
  $4: 16,
  $5: 20,
  $6: 24,
  $7: 28,
  $8: 32,
  $9: 36,
  $10: 40,
  $12: 48,
  $16: 64,
  $20: 80,
  $24: 96,
  $32: 128,
}

const ownColors = {
  transparent: '#FFFFFF00',
  surfaceBgBody: '#051712',
  pink200: '#DC528C',
  pink300: '#EA3694',
  pink400: '#D63378',
  pink500: '#6C1D3E',
  lime: '#6BDB81',
  neon: '#D2FF72',
  mint: '#43CDAD',
  warning100: '#F6C79D',
  warning200: '#F3B57C',
  warning300: '#F0A25B',
  warning400: '#C08249',
  warning500: '#906137',
  error100: '#E9999C',
  error200: '#E2777B',
  error300: '#DB555A',
  error400: '#AF4448',
  error500: '#833336',
  buttonGhostPressed: '#FFFFFF26',
  black: '#000000',
  freshGreen: '#6BDB81',
}

const commonColors = {
  ...secondaryPalette,
  ...tertiaryPalette,
  ...yellowPalette,
  ...redPalette,
  ...parchmentPalette,
  ...ascentPalette,
  '5A6EFC': '#5A6EFC',
  D2FF72: '#D2FF72',
  '25DD49': '#25DD49',
  '9E50FF': '#9E50FF',
  A55DFF: '#A55DFF',
  '7283FD': '#7283FD',
  ABFC00: '#ABFC00',
  '6BDB81': '#6BDB81',
}

/** Design tokens of this app. */
export const qnvTokens = {
  radius: radiusTokens,
  space: spaceTokens,
  color: {
    ...ownColors,
    buttonPrimaryDisabled: '#6841bd99',
    borderColor: '#00000000',
    backgroundColor: '#00000000',
    ...neutralPalette,
    ...qnvPrimaryPalette,
    ...commonColors,
  },
}

/** Design tokens of Morvela, a reading app that shares this kit. */
export const morvelaTokens = {
  radius: radiusTokens,
  space: spaceTokens,
  color: {
    ...ownColors,
    buttonPrimaryDisabled: '#444446',
    ...neutralPalette,
    ...morvelaPrimaryPalette,
    ...commonColors,
  },
}

export type TokenSet = typeof morvelaTokens
