import type { ColorValue } from 'react-native'
import Svg, { Circle, Path, type SvgProps } from 'react-native-svg'

const line = {
  stroke: 'currentColor',
  strokeWidth: 1.5,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
} as const

export const SvgSearch = (props: SvgProps) => (
  <Svg width={25} height={24} viewBox="0 0 25 24" fill="none" {...props}>
    <Path d="M20.5 20L22.5 22M21.5 11.5A9.5 9.5 0 1 1 2.5 11.5A9.5 9.5 0 1 1 21.5 11.5Z" {...line} />
  </Svg>
)

/** The icon while the search tab is active. */
export const SvgSearchInverse = (props: SvgProps) => (
  <Svg width={25} height={24} viewBox="0 0 25 24" fill="none" {...props}>
    <Circle cx={12} cy={11.5} r={7} fill="currentColor" {...line} strokeWidth={1.105} />
    <Circle cx={12} cy={11.5} r={9.5} {...line} />
    <Path d="M20.5 20L22.5 22" {...line} />
  </Svg>
)

export function SearchTabIcon({ focused, color }: { focused: boolean; color: ColorValue }) {
  const Drawing = focused ? SvgSearchInverse : SvgSearch
  return <Drawing width={24} height={24} color={color} aria-hidden />
}
