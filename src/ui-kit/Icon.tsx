/*
 * Draws the kit's icons as SVG, hidden from screen readers, so a button around an icon needs its
 * own label.
 */
import { type StyleProp, useWindowDimensions, type ViewStyle } from 'react-native'
import Svg from 'react-native-svg'
import { type Drawing, type IconName, icons } from './icons'
import { type KitColor, resolveColor } from './style'

interface DrawnIconProps {
  drawing: Drawing
  size?: number
  color?: KitColor
  style?: StyleProp<ViewStyle>
}

export type IconProps<Name = IconName> = Omit<DrawnIconProps, 'drawing'> & { name: Name }

/** A square icon, which grows with the device's font size by up to 20 %. */
export function DrawnIcon({ drawing, size = 24, color = '$color', style }: DrawnIconProps) {
  const { fontScale } = useWindowDimensions()
  // With a size of 24, a font scale of 1.5 gives 28.8, and 0.8 still gives 24.
  const edge = size * Math.min(Math.max(fontScale, 1), 1.2)
  // Used twice below: `fill` colours solid shapes, and `color` is what strokes with `currentColor`
  // pick up.
  const paint = resolveColor(color)
  return (
    <Svg
      width={edge}
      height={edge}
      viewBox={drawing.viewBox}
      fill={paint}
      color={paint}
      style={[{ flexShrink: 0 }, style]}
      aria-hidden
    >
      {drawing.shapes}
    </Svg>
  )
}

export const Icon = ({ name, ...look }: IconProps) => <DrawnIcon drawing={icons[name]} {...look} />
