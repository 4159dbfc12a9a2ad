import type { CSSAnimationKeyframes } from 'react-native-reanimated'

const appear: CSSAnimationKeyframes = { from: { opacity: 0 }, to: { opacity: 1 } }

/** For marks of waiting: most waits are over before one would be of use. */
export const lateAppearance = {
  animationName: appear,
  animationDuration: 200,
  animationDelay: 400,
  animationFillMode: 'backwards',
} as const
