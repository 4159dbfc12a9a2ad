import { createContext } from 'react'
import { morvelaDark, morvelaLight } from './themeTokenIndex'

export const experimentalTheme = {
  colors: {
    experimental: {
      limeGreen: '#D2FF72',
      freshGreen: '#6BDB81',
      fern: '#59B86D',
      midnightNavy: '#050E1B',
      purple: '#9758E9',
      jaguar: '#2A2A32',
      purpleText: '#8B71D4',
      expressPurple: '#BE8EFF',
      expressDarkPurple: 'rgb(140, 89, 235)',
      oneshotPurple: '#AE6BEE',
      oneshotDarkPurple: '#391F58',
      oneshotDarkerPurple: '#2B1645',
      expressLime: '#CAEF7C',
      starYellow: '#FFCC00',
      black: '#000000',
      goldenrod: '#FFE073',
      ivory: '#F3F3F0',
      gray28: '#474747',
      sageGreen: '#70B775',
      wildStrawberry: '#E93DA5',
      pinkRebrand: '#D63378',
      mint: '#43CDAD',
      violet: '#D5C6FF',
    },
    gradients: { purpleText: ['#DB8FFF', '#38B7FF'] },
  },
} as const

const compose = (name: string, set: typeof morvelaDark) => ({
  name,
  ...set,
  colors: { ...set.colors, ...experimentalTheme.colors },
  /** The widths of `breakPointsObject`, without their names. */
  breakpoints: Object.values(set.breakpoints),
  breakPointsObject: set.breakpoints,
})

export type ComposedTheme = ReturnType<typeof compose>

export const darkTheme = compose('Dark Theme', morvelaDark)
export const lightTheme = compose('Light Theme', morvelaLight)

export const ThemeContext = createContext<ComposedTheme>(darkTheme)
