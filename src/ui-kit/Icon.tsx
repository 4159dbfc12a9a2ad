import { type StyleProp, useWindowDimensions, type ViewStyle } from 'react-native'
import Svg from 'react-native-svg'
import { customIcons, type IconName } from './customIcons'
import { type KitColor, resolveColor } from './style'

export interface IconProps {
  name: IconName
  size?: number
  color?: KitColor
  style?: StyleProp<ViewStyle>
}

/** A drawing in a square that grows with the viewer's text size, by a fifth at most. */
export function Icon({ name, size = 24, color = '$color', style }: IconProps) {
  const { fontScale } = useWindowDimensions()
  const edge = size * Math.min(Math.max(fontScale, 1), 1.2)
  const paint = resolveColor(color)
  const { viewBox, shapes } = customIcons[name]
  return (
    <Svg width={edge} height={edge} viewBox={viewBox} fill={paint} color={paint} style={style} aria-hidden>
      {shapes}
    </Svg>
  )
}
