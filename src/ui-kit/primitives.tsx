/*
 * Wraps React Native's `View` and `Text` so that styles are written as props. Each component picks
 * out the props that aren't styles by name, and passes everything else through `resolveStyle`.
 */
import type { ReactNode } from 'react'
import { Platform, Text, type TextProps, View, type ViewProps } from 'react-native'
import { withFallback } from '@/platform/ui/fonts'
import { qnvThemeConfig } from './config'
import type { FontSize } from './fonts'
import { type KitTextStyle, type KitViewStyle, resolveStyle } from './style'

/**
 * A further view prop must be added here and also be picked out in `Box`, otherwise it would end
 * up in the style.
 */
type BoxProps = KitViewStyle & Pick<ViewProps, 'onLayout' | 'role' | 'testID'> & { children?: ReactNode }

/** A view whose props are its style. Values can be tokens. */
export const Box = ({ children, onLayout, role, testID, ...style }: BoxProps) => (
  <View {...{ onLayout, role, testID }} style={resolveStyle(style)}>
    {children}
  </View>
)

/**
 * The direction comes before the props, so a caller can still override it.
 */
export const YStack = (props: BoxProps) => <Box flexDirection="column" {...props} />
export const XStack = (props: BoxProps) => <Box flexDirection="row" {...props} />

export type SizableTextProps = KitTextStyle &
  Pick<TextProps, 'numberOfLines' | 'role' | 'testID'> & {
    children?: ReactNode
    size?: FontSize
    font?: keyof typeof qnvThemeConfig.fonts
  }

export function SizableText({
  children,
  size = '$md',
  font = qnvThemeConfig.defaultFont,
  numberOfLines,
  role,
  testID,
  ...style
}: SizableTextProps) {
  const { size: sizes, lineHeight, face } = qnvThemeConfig.fonts[font]
  // The weight is read after resolving, so that the shorthand `weight` works too. It is kept out
  // of `rest`, which is spread last and would bring it back on Android.
  const { fontWeight = 'normal', ...rest } = resolveStyle({ color: '$color', ...style })
  // "600" selects the bold file and "500" the normal one. "bold" needs its own check because it
  // isn't a number.
  const isBold = fontWeight === 'bold' || Number(fontWeight) >= 600
  return (
    <Text
      {...{ numberOfLines, role, testID }}
      style={{
        fontSize: sizes[size],
        lineHeight: lineHeight[size],
        fontFamily: withFallback(isBold ? face.bold : face.normal),
        // Each font file has one weight. With an explicit weight Android would use a system font instead.
        fontWeight: Platform.OS === 'android' ? undefined : fontWeight,
        ...rest,
      }}
    >
      {children}
    </Text>
  )
}
