import type { ColorValue } from 'react-native'
import Svg, { Path } from 'react-native-svg'

interface GlyphProps {
  color: ColorValue
}

const outline = { strokeWidth: 1.8, strokeLinecap: 'round', strokeLinejoin: 'round', fill: 'none' } as const

export const TelevisionGlyph = ({ color }: GlyphProps) => (
  <Svg width={24} height={24} viewBox="0 0 24 24" aria-hidden>
    <Path
      {...outline}
      stroke={color}
      d="M4 4.5h16a1.5 1.5 0 0 1 1.5 1.5v10a1.5 1.5 0 0 1-1.5 1.5H4A1.5 1.5 0 0 1 2.5 16V6A1.5 1.5 0 0 1 4 4.5ZM8 20.5h8"
    />
    <Path fill={color} d="M10 8.2v5.6c0 .4.4.6.7.4l4.4-2.8a.5.5 0 0 0 0-.8l-4.4-2.8a.5.5 0 0 0-.7.4Z" />
  </Svg>
)

export const GiftGlyph = ({ color, focused }: GlyphProps & { focused: boolean }) => (
  <Svg width={24} height={24} viewBox="0 0 24 24" aria-hidden>
    {focused ? (
      <>
        <Path
          fill={color}
          d="M4.5 12.5h6.6V21H6a1.5 1.5 0 0 1-1.5-1.5v-7ZM12.9 12.5h6.6v7A1.5 1.5 0 0 1 18 21h-5.1v-8.5Z"
        />
        <Path
          {...outline}
          stroke={color}
          d="m3.4 9.6 17.2-3.4M12 7.9c-1.2-3.6-5.2-5-5.9-3-.5 1.500 2 2.900 5.900 3Zm0 0c.1-3.800 3.600-6.300 4.800-4.600.9 1.300-.9 3.500-4.800 4.600Z"
        />
      </>
    ) : (
      <Path
        {...outline}
        stroke={color}
        d="M3.500 8h17v3.500h-17zM5 11.500h14V20H5zM12 8v12M12 8c-1.200-3.600-5.200-5.200-5.900-3C5.600 6.700 8 8 12 8Zm0 0c1.200-3.600 5.200-5.200 5.900-3C18.400 6.700 16 8 12 8Z"
      />
    )}
  </Svg>
)
