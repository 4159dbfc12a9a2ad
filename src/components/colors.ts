/** The app's only palette, because the app is always dark. */
export const colors = {
  dark: {
    background: '#171717',
    text: '#fff',
    mutedText: '#aaa',
    dangerText: '#fa1007',
    statusBar: 'light',
    white: '#ffffff',
    black: '#000000',
    wildStrawberry: '#E93DA5',
    wildRaspberry: '#E5264F',
    /** Variants of red for texts, which need more contrast. */
    legible: { danger: '#ff3b30', raspberry: '#DC2049' },
    sliderRightColor: '#5f5f61',
    greyBox: '#201F20',
    backgroundAlt: { primary: '#1B1A1D', secondary: '#2E2C31' },
    textAlt: { primary: '#fff', secondary: '#ACB0B2', inverseSubtler: '#8E8E92' },
    accent: { primary: '#8251EC', gold: '#F6B646', pink: '#EA3694', secondary: '#EA3694' },
    tabIcon: { active: '#fff', inactive: '#878889' },
    grey: { light: '#D4D4D4', normal: '#444347', dark: '#171717' },
    ios: { blue: '#007AFF', grey: '#F2F2F7', darkGrey: '#3C3C43', sheet: '#FAFAFAED' },
    shimmerPlaceholder: { from: '#2B2B2B', to: '#5E5D60' },
    highlightedBorder: { from: '#D56185', to: '#D9D3EA' },
    subtleGradient: { from: 'transparent', to: '#D5618533' },
    input: { border: '#B2B1B6' },
    pressedOverlay: 'rgba(255, 255, 255, 0.15)',
  },
} as const

export const spacing = { xs: 4, sm: 8, md: 16, lg: 32, xl: 48, xxl: 64, none: 0 } as const

export type Spacing = keyof typeof spacing
