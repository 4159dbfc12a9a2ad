import type { Ref } from 'react'
import { TextInput as PlatformTextInput, StyleSheet, type TextInputProps, type TextStyle } from 'react-native'
import { withFallback } from '@/platform/ui/fonts'
import { FONT_FAMILY } from '@/state/appConstants'
import { colors } from './colors'

export function TextInput({ style, ...props }: TextInputProps & { ref?: Ref<PlatformTextInput> }) {
  return (
    <PlatformTextInput
      placeholderTextColor={colors.dark.grey.light}
      {...props}
      style={[styles.input, style]}
    />
  )
}

const styles = StyleSheet.create({
  input: {
    borderWidth: 1,
    paddingHorizontal: 8,
    paddingVertical: 8,
    borderRadius: 8,
    width: '100%',
    color: colors.dark.text,
    fontFamily: withFallback(FONT_FAMILY.Regular),
    // Browsers would otherwise cut a long placeholder off in the middle of a letter.
    ...({ textOverflow: 'ellipsis' } as TextStyle),
  },
})
