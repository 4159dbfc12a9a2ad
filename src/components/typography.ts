import { Platform } from 'react-native'
import { FONT_FAMILY } from '@/state/appConstants'

// Browsers also apply the weight to the fallback font, whose light letters can be too thin to read.
const light = Platform.OS === 'web' ? '400' : '300'
const weights = { light, normal: '400', semibold: '600', bold: '700', extrabold: '800' } as const

export type TypographyWeight = keyof typeof weights

const sans = {
  light: FONT_FAMILY.Light,
  normal: FONT_FAMILY.Regular,
  semibold: FONT_FAMILY.SemiBold,
  bold: FONT_FAMILY.Bold,
  extrabold: FONT_FAMILY.ExtraBold,
}

const serif = {
  light: 'RecoletaAlt_Regular',
  normal: 'RecoletaAlt_Regular',
  semibold: 'RecoletaAlt_SemiBold',
  bold: 'RecoletaAlt_Bold',
  extrabold: 'RecoletaAlt_Bold',
}

function styles(fontSize: number, lineHeight: number, faces: Record<TypographyWeight, string>) {
  const style = (weight: TypographyWeight) => ({
    lineHeight,
    fontSize,
    // Each font file has one weight. With an explicit weight Android would use a system font instead.
    fontWeight: Platform.OS === 'android' ? undefined : weights[weight],
    fontFamily: faces[weight],
  })
  return {
    light: style('light'),
    normal: style('normal'),
    semibold: style('semibold'),
    bold: style('bold'),
    extrabold: style('extrabold'),
  }
}

export const typography = {
  xxs: styles(10, 16, sans),
  xs: styles(12, 20, sans),
  sm: styles(13, 22, sans),
  md: styles(15, 24, sans),
  lg: styles(17, 24, sans),
  xl: styles(19, 26, sans),
  xxl: styles(23, 28, sans),
  '3xl': styles(24, 32, sans),
  h1: styles(26, 30, serif),
  h2: styles(16, 24, serif),
}

export type TypographySize = keyof typeof typography
