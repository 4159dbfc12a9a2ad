import type { Ref } from 'react'
import {
  Platform,
  Text as PlatformText,
  type TextProps as PlatformTextProps,
  type TextStyle,
} from 'react-native'
import { withFallback } from '@/platform/ui/fonts'
import { colors } from './colors'
import { type TypographySize, type TypographyWeight, typography } from './typography'

export type TextProps = TextStyle &
  Omit<PlatformTextProps, 'style'> & {
    ref?: Ref<PlatformText>
    size?: TypographySize
    weight?: TypographyWeight
  }

type PrefixedProp = `on${string}` | `aria-${string}` | `accessib${string}`
const prefixes = /^(on[A-Z]|aria-|accessib)/

/** The other props of React Native's `Text`. Props that match neither this list nor `prefixes` are styles. */
const textProps = {
  adjustsFontSizeToFit: true,
  allowFontScaling: true,
  android_hyphenationFrequency: true,
  className: true,
  dataDetectorType: true,
  disabled: true,
  dynamicTypeRamp: true,
  ellipsizeMode: true,
  id: true,
  importantForAccessibility: true,
  lang: true,
  lineBreakMode: true,
  lineBreakStrategyIOS: true,
  maxFontSizeMultiplier: true,
  minimumFontScale: true,
  nativeID: true,
  numberOfLines: true,
  pressRetentionOffset: true,
  ref: true,
  role: true,
  screenReaderFocusable: true,
  selectable: true,
  selectionColor: true,
  suppressHighlighting: true,
  tabIndex: true,
  testID: true,
  textBreakStrategy: true,
} satisfies Record<
  Exclude<keyof TextProps, keyof TextStyle | PrefixedProp | 'children' | 'size' | 'weight'>,
  true
>

export function Text({
  children,
  size = 'md',
  weight = 'normal',
  selectable,
  numberOfLines,
  ...rest
}: TextProps) {
  const props: Record<string, unknown> = {}
  const style: Record<string, unknown> = { color: colors.dark.text, ...typography[size][weight] }
  for (const [name, value] of Object.entries(rest)) {
    if (name in textProps || prefixes.test(name)) props[name] = value
    else if (value !== undefined) style[name] = value
  }
  // react-native-web's `Text` reacts to clicks, but not to the Enter key.
  if (Platform.OS === 'web' && rest.role === 'link') {
    props.onKeyDown = ({ key }: { key: string }) => key === 'Enter' && rest.onPress?.(undefined as never)
  }
  // Keeps browsers from underlining the space at the end of a wrapped line.
  if (Platform.OS === 'web' && rest.textDecorationLine === 'underline') style.whiteSpace = 'pre-line'
  style.fontFamily = withFallback(style.fontFamily as string)
  // Clip a single line only horizontally, because accents and descenders exceed the tight line heights. `minWidth`
  // allows the text to become narrower than its content if it is in a row.
  if (Platform.OS === 'web' && numberOfLines === 1)
    Object.assign(style, { minWidth: 0, overflowX: 'clip', overflowY: 'visible' })

  return (
    <PlatformText {...props} selectable={selectable} numberOfLines={numberOfLines} style={style}>
      {children}
    </PlatformText>
  )
}
