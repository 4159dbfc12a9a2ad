/*
 * Holds the drawings that `Icon` looks up by name. Each has its own `viewBox`, so shapes drawn on
 * different grids are scaled to the same icon size.
 */
import type { ReactNode } from 'react'
import { Circle, Path, Rect } from 'react-native-svg'

export interface Drawing {
  viewBox: string
  shapes: ReactNode
}

/**
 * `fill` must be "none", because the surrounding `Svg` sets a fill that the shapes would inherit.
 * The round caps also turn the line of length 0.01 in `alert-circle` into a visible dot.
 */
export const line = {
  fill: 'none',
  stroke: 'currentColor',
  strokeWidth: 2,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
} as const

/**
 * `more` is for shapes that aren't paths. They don't inherit the stroke of the path, so they have
 * to spread `line` themselves.
 */
const lines = (path: string, more?: ReactNode): Drawing => ({
  viewBox: '0 0 24 24',
  shapes: (
    <>
      <Path d={path} {...line} />
      {more}
    </>
  ),
})

/**
 * `eye-off` appends "M4 4L20 20" to this outline, which starts a new stroke across the eye, and
 * leaves out the pupil.
 */
const eye = 'M2 12C4.5 7.5 8 5 12 5S19.5 7.5 22 12C19.5 16.5 16 19 12 19S4.5 16.5 2 12Z'

/**
 * Drawn for a `viewBox` of 21 by 20, which anything that uses this path has to account for.
 */
export const applePath =
  'M10.6 4.6C10.4 2.6 11.9 0.9 13.8 0.6C14.1 2.6 12.6 4.5 10.6 4.6ZM10.7 5.9C11.6 5.9 12.6 5 14.3 5C15.8 5 17.1 5.8 17.9 6.9C15.2 8.4 15.6 12.3 18.4 13.4C17.9 14.9 16.1 18.9 14 18.9C12.9 18.9 12.3 18.2 10.9 18.2C9.5 18.2 8.8 18.9 7.8 18.9C5.6 18.9 2.8 14.6 2.8 10.7C2.8 7 5.2 5.1 7.4 5.1C8.9 5.1 9.9 5.9 10.7 5.9Z'

/** Shapes without their own colour are drawn in the colour of the icon. */
export const icons = {
  Google: {
    viewBox: '0 0 20 20',
    shapes: (
      <>
        <Path fill="#FBBB00" d="M1.05 14.5A10 10 0 0 1 1.05 5.5L4.4 8.1A5.9 5.9 0 0 0 4.4 11.9Z" />
        <Path
          fill="#518EF8"
          d="M10 8.2H19.8A10 10 0 0 1 16.56 17.55L13.27 14.91A5.9 5.9 0 0 0 15.5 12.05H10Z"
        />
        <Path fill="#28B446" d="M16.56 17.55A10 10 0 0 1 1.05 14.5L4.4 11.9A5.9 5.9 0 0 0 13.27 14.91Z" />
        <Path fill="#F14336" d="M1.05 5.5A10 10 0 0 1 16.75 2.62L13.9 5.5A5.9 5.9 0 0 0 4.4 8.1Z" />
      </>
    ),
  },
  AppleBlack: {
    viewBox: '0 0 21 20',
    shapes: <Path fill="black" d={applePath} />,
  },
  close: lines('M7 7L17 17M17 7L7 17'),
  'arrow-left': lines('M20 12H4M10.5 5.5L4 12L10.5 18.5'),
  email: lines('M4 8L12 13.5L20 8', <Rect x={3} y={5} width={18} height={14} rx={2.5} {...line} />),
  'alert-circle': lines('M12 7.5V12.5M12 16.2V16.21', <Circle cx={12} cy={12} r={9} {...line} />),
  eye: lines(eye, <Circle cx={12} cy={12} r={3} {...line} />),
  'eye-off': lines(`${eye}M4 4L20 20`),
} satisfies Record<string, Drawing>

/**
 * Follows the keys of `icons`, so misspelt names don't compile.
 */
export type IconName = keyof typeof icons
