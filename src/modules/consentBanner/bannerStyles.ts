import { Appearance, Platform, type ViewStyle } from 'react-native'

type BannerStyle = 'android' | 'ios-modern' | 'ios-legacy'

/** Since iOS 26, the system's dialogs look like glass. Browsers use the Android style. */
export function getPlatformType(): BannerStyle {
  if (Platform.OS !== 'ios') return 'android'
  return Number.parseInt(Platform.Version, 10) >= 26 ? 'ios-modern' : 'ios-legacy'
}

/** The device's color scheme. The app itself is always dark. */
const getColorScheme = () => (Appearance.getColorScheme() === 'dark' ? 'dark' : 'light')

const shared = { overlay: 'rgba(0, 0, 0, 0.19)', buttonBackground: '#08F', shadowColor: '#000000' }
const greyText = (color: string) => ({ descriptionColor: color, linkColor: color, dividerColor: color })

const colors = {
  android: {
    light: {
      ...shared,
      ...greyText('rgba(23, 23, 23, 0.62)'),
      modalBackground: '#FFFFFF',
      titleColor: '#1F1F1F',
      customizeTextColor: '#1F1F1F',
    },
    dark: {
      ...shared,
      ...greyText('rgba(255, 255, 255, 0.74)'),
      modalBackground: 'rgba(50, 49, 52, 0.97)',
      titleColor: '#E3E3E3',
      customizeTextColor: '#E3E3E3',
    },
  },
  'ios-modern': {
    light: {
      ...shared,
      ...greyText('rgba(23, 23, 23, 0.62)'),
      descriptionColor: 'rgba(113, 113, 113, 1)',
      modalBackground: '#FFFFFF',
      titleColor: '#171717',
      customizeTextColor: '#171717',
    },
    dark: {
      ...shared,
      ...greyText('rgba(255, 255, 255, 0.62)'),
      modalBackground: '#2C2C2E',
      titleColor: '#FFFFFF',
      customizeTextColor: '#FFFFFF',
    },
  },
  'ios-legacy': {
    light: {
      ...shared,
      ...greyText('rgba(23, 23, 23, 0.62)'),
      modalBackground: 'rgba(221, 221, 221, 0.97)',
      titleColor: '#000000',
      customizeTextColor: '#000000',
    },
    dark: {
      ...shared,
      ...greyText('rgba(255, 255, 255, 0.62)'),
      modalBackground: 'rgb(37, 40, 40)',
      titleColor: '#FFFFFF',
      customizeTextColor: '#FFFFFF',
    },
  },
} as const

const shapes = {
  android: { radius: 32, shadowOpacity: 0.3, elevation: 12, padding: 14, lineHeight: 22, borderWidth: 0 },
  'ios-modern': {
    radius: 34,
    shadowOpacity: 0.25,
    elevation: 8,
    padding: 14,
    lineHeight: 22,
    borderWidth: 1,
  },
  'ios-legacy': { radius: 12, shadowOpacity: 0.2, elevation: 8, padding: 12, lineHeight: 20, borderWidth: 0 },
} as const

/** Gradients of the glass effect, from the bottom layer to the top one. */
const glass = {
  light: [['rgba(245, 245, 245, 0.9)', 'rgba(245, 245, 245, 0.9)', '#CACACA']],
  dark: [
    ['rgba(0, 0, 0, 0.80)', 'rgba(0, 0, 0, 0.80)'],
    ['rgba(255, 255, 255, 0.06)', 'rgba(255, 255, 255, 0.06)'],
  ],
} as const

export function getOneTrustBannerStyles() {
  const style = getPlatformType()
  const scheme = getColorScheme()
  const palette = colors[style][scheme]
  const { radius, padding, lineHeight, ...shape } = shapes[style]
  const isGlass = style === 'ios-modern'
  const card: ViewStyle = {
    width: 300,
    backgroundColor: isGlass ? 'transparent' : palette.modalBackground,
    borderRadius: radius,
    padding,
    ...shape,
    shadowColor: palette.shadowColor,
    shadowOffset: { width: 0, height: 4 },
    shadowRadius: 16,
  }
  return {
    colors: palette,
    card,
    text: { fontSize: 14, lineHeight },
    blur: isGlass ? ({ intensity: 60, tint: 'light' } as const) : undefined,
    layers: isGlass ? glass[scheme] : [],
  }
}
