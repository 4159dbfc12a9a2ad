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

/** Names of props that tell the platform's text how to behave; every other prop is a style. */
const behaviour =
  /^(on[A-Z]|aria-|accessib|importantFor|screenReader|(ref|id|nativeID|testID|role|disabled|ellipsizeMode|lineBreakMode|allowFontScaling|adjustsFontSizeToFit|maxFontSizeMultiplier|minimumFontScale|suppressHighlighting|selectionColor|dataDetectorType|dynamicTypeRamp|textBreakStrategy|lineBreakStrategyIOS|android_hyphenationFrequency)$)/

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
    if (behaviour.test(name)) props[name] = value
    else if (value !== undefined) style[name] = value
  }
  // A browser hands a text clicks alone.
  if (Platform.OS === 'web' && rest.role === 'link') {
    props.onKeyDown = ({ key }: { key: string }) => key === 'Enter' && rest.onPress?.(undefined as never)
  }
  // A line's last blank would be underlined, too.
  if (Platform.OS === 'web' && rest.textDecorationLine === 'underline') style.whiteSpace = 'pre-line'
  style.fontFamily = withFallback(style.fontFamily as string)
  // A single line is cut at its end alone: accents and tails reach out of the tighter line heights. In a row it
  // would then keep its whole width.
  if (Platform.OS === 'web' && numberOfLines === 1)
    Object.assign(style, { minWidth: 0, overflowX: 'clip', overflowY: 'visible' })

  return (
    <PlatformText {...props} selectable={selectable} numberOfLines={numberOfLines} style={style}>
      {children}
    </PlatformText>
  )
}
