import { LinearGradient } from 'expo-linear-gradient'
import { colors } from './colors'

const { background } = colors.dark

/** Fades what scrolls beneath the top edge into the background. */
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
