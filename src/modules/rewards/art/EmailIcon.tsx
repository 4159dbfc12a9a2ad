import type { ColorValue, StyleProp, ViewStyle } from 'react-native'
import Svg, { Path } from 'react-native-svg'

interface EmailIconProps {
  color?: ColorValue
  width?: number
  height?: number
  style?: StyleProp<ViewStyle>
}

const stroke = { strokeWidth: 1.6, strokeLinecap: 'round', strokeLinejoin: 'round' } as const

export const EmailIcon = ({ color = '#FFFFFF', width = 20, height = 20, style }: EmailIconProps) => (
  <Svg width={width} height={height} viewBox="0 0 20 20" fill="none" style={style} aria-hidden>
    <Path
      {...stroke}
      stroke={color}
      d="M4.2 3.5h11.6a2.2 2.2 0 0 1 2.2 2.2v8.6a2.2 2.2 0 0 1-2.2 2.2H4.2A2.2 2.2 0 0 1 2 14.3V5.7a2.2 2.2 0 0 1 2.2-2.2Z"
    />
    <Path {...stroke} stroke={color} d="m2.6 5.8 6.1 4.7a2.1 2.1 0 0 0 2.6 0l6.1-4.7" />
  </Svg>
)
