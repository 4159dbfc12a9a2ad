import { LinearGradient } from 'expo-linear-gradient'
import { colors } from './colors'

const { background } = colors.dark

/** Fades content out where it scrolls behind the top edge. */
export function ShadowVerticalBoundary({ height }: { height?: number }) {
  const shown = height || 5
  return (
    <LinearGradient
      colors={[background, `${background}00`]}
      pointerEvents="none"
      style={{ height: shown, zIndex: 1, marginBottom: -shown }}
    />
  )
}
