/*
 * Gives the platform's text field the look of the kit and a lighter border while it has the focus.
 */
import { type Ref, useState } from 'react'
import { type TextInputProps as PlatformProps, TextInput as PlatformTextInput } from 'react-native'
import { withFallback } from '@/platform/ui/fonts'
import { fonts } from './fonts'
import { resolveColor, resolveStyle } from './style'

export type TextInputProps = PlatformProps & { ref?: Ref<PlatformTextInput> }

/**
 * Resolved once when the module loads, as nothing in it depends on props or state. The border
 * colour does, so it is added on each render.
 */
const look = resolveStyle({
  backgroundColor: 'transparent',
  borderWidth: 1,
  borderRadius: '$md',
  padding: '$4',
  minHeight: 54,
  color: '$color',
  fontFamily: withFallback(fonts.body.face.normal),
  // Mobile browsers zoom in when a field with a smaller font gets the focus.
  fontSize: fonts.body.size.$lg,
  // The focus ring in browsers.
  outlineColor: '$neutral400',
})

/**
 * `onFocus` and `onBlur` are taken out of the props so that the caller's handlers run in addition
 * to the ones here. The caller's `style` comes last and can override the look.
 */
export function TextInput({ style, onFocus, onBlur, ...props }: TextInputProps) {
  const [isFocused, setIsFocused] = useState(false)
  return (
    <PlatformTextInput
      placeholderTextColor={resolveColor('$neutral500')}
      {...props}
      onFocus={(event) => {
        setIsFocused(true)
        onFocus?.(event)
      }}
      onBlur={(event) => {
        setIsFocused(false)
        onBlur?.(event)
      }}
      style={[look, { borderColor: resolveColor(isFocused ? '$neutral400' : '$neutral700') }, style]}
    />
  )
}
