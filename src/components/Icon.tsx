import Feather from '@expo/vector-icons/Feather'
import FontAwesome5 from '@expo/vector-icons/FontAwesome5'
import Ionicons from '@expo/vector-icons/Ionicons'
import SimpleLineIcons from '@expo/vector-icons/SimpleLineIcons'
import type { ComponentProps } from 'react'
import { type ColorValue, type StyleProp, type TextStyle, useWindowDimensions } from 'react-native'
import { colors } from './colors'

type NameIn<Set extends typeof Ionicons | typeof Feather> = ComponentProps<Set>['name']

type Glyph =
  | { family?: 'Ionicons'; name: NameIn<typeof Ionicons> }
  | { family: 'Feather'; name: NameIn<typeof Feather> }
  | { family: 'FontAwesome5' | 'SimpleLineIcons'; name: string }

export type IconProps = Glyph & {
  size?: number
  color?: ColorValue
  style?: StyleProp<TextStyle>
  /** What a screen reader says; without it the icon is decoration. */
  label?: string
}

/** As functions, so that a set with its table of glyphs is read when its first icon is drawn. */
const families = {
  Ionicons: () => Ionicons,
  Feather: () => Feather,
  FontAwesome5: () => FontAwesome5,
  SimpleLineIcons: () => SimpleLineIcons,
}

export function Icon({
  family = 'Ionicons',
  name,
  size = 24,
  color = colors.dark.text,
  style,
  label,
}: IconProps) {
  const { fontScale } = useWindowDimensions()
  const growth = Math.min(Math.max(fontScale, 1), 1.2)
  const wanted = families[family]()
  // The service names some glyphs; one that its set lacks may be in the main one.
  const Glyphs = (name in wanted.getRawGlyphMap() ? wanted : Ionicons) as typeof Ionicons

  return (
    <Glyphs
      name={name as NameIn<typeof Ionicons>}
      size={size * growth}
      color={color}
      style={style}
      selectable={false}
      {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    />
  )
}
