import type { ColorValue, StyleProp, ViewStyle } from 'react-native'
import Svg, { Circle, Path } from 'react-native-svg'
import { colors } from '@/components/colors'

interface PlayIconProps {
  color?: ColorValue
  width?: number
  height?: number
  style?: StyleProp<ViewStyle>
}

export const PlayIcon = ({ color = colors.dark.white, width = 56, height = 56, style }: PlayIconProps) => (
  <Svg width={width} height={height} viewBox="0 0 56 56" style={style} aria-hidden>
    <Circle cx={28} cy={28} r={28} fill="#171717" fillOpacity={0.64} />
    <Path
      d="M22 20v16l14-8z"
      fill={color}
      stroke={color}
      strokeWidth={2}
      strokeLinejoin="round"
      strokeLinecap="round"
    />
  </Svg>
)
