import Feather from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/Feather.json'
import FontAwesome5 from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/FontAwesome5Free.json'
import Ionicons from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/Ionicons.json'
import SimpleLineIcons from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/SimpleLineIcons.json'
import { type ColorValue, type StyleProp, Text, type TextStyle, useWindowDimensions } from 'react-native'
import { type IconFamily, useIconFont } from '@/platform/ui/fonts'
import { colors } from './colors'

export type FeatherName = keyof typeof Feather

type Glyph =
  | { family?: 'Ionicons'; name: keyof typeof Ionicons }
  | { family: 'Feather'; name: FeatherName }
  | { family: 'FontAwesome5'; name: keyof typeof FontAwesome5 }
  /** These names come from the service, so any string is possible. */
  | { family: 'SimpleLineIcons'; name: string }

export type IconProps = Glyph & {
  size?: number
  color?: ColorValue
  style?: StyleProp<TextStyle>
  /** A text for screen readers, which skip icons without a label. */
  label?: string
}

const findGlyph = (family: IconFamily, name: string): number | undefined => {
  const glyphs: Record<string, number> = { Ionicons, Feather, FontAwesome5, SimpleLineIcons }[family]
  return Object.hasOwn(glyphs, name) ? glyphs[name] : undefined
}

export function Icon({ family = 'Ionicons', name, ...props }: IconProps) {
  const glyph = findGlyph(family, name)
  // If the icon font has no icon with this name, look for it in Ionicons.
  const shownFamily = glyph === undefined ? 'Ionicons' : family
  return (
    <FontGlyph
      key={shownFamily}
      {...props}
      family={shownFamily}
      glyph={glyph ?? findGlyph('Ionicons', name)}
    />
  )
}

type FontGlyphProps = Omit<IconProps, 'name' | 'family'> & { family: IconFamily; glyph?: number }

function FontGlyph({ family, glyph, size = 24, color = colors.dark.text, style, label }: FontGlyphProps) {
  const isLoaded = useIconFont(family)
  const { fontScale } = useWindowDimensions()
  const edge = size * Math.min(Math.max(fontScale, 1), 1.2)

  return (
    <Text
      allowFontScaling={false}
      selectable={false}
      style={[
        { fontFamily: family, fontSize: edge, lineHeight: edge, minWidth: edge, textAlign: 'center', color },
        style,
      ]}
      {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    >
      {isLoaded && glyph !== undefined ? String.fromCodePoint(glyph) : ' '}
    </Text>
  )
}
