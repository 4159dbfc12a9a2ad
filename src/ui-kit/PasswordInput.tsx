/*
 * Wraps the kit's `TextInput` and lays an eye button over its right edge. One state drives the
 * field, the icon and `aria-pressed`.
 */
import { useState } from 'react'
import { View } from 'react-native'
import { Icon } from './Icon'
import { PressableOpacity } from './PressableOpacity'
import { TextInput, type TextInputProps } from './TextInput'
import { spaceTokens } from './tokens'

/**
 * Half of this is the button's negative top margin: starting at 50 % and moving up by 9 centres an
 * icon of 18.
 */
const ICON_SIZE = 18

/** A password field with a button that shows or hides the password. */
export function PasswordInput({ style, ...props }: TextInputProps) {
  // Every field starts hidden when it is mounted.
  const [isHidden, setIsHidden] = useState(true)
  return (
    <View style={{ justifyContent: 'center' }}>
      <TextInput {...props} secureTextEntry={isHidden} style={[{ paddingRight: spaceTokens.$10 }, style]} />
      <PressableOpacity
        hitSlop={12}
        onPress={() => setIsHidden(!isHidden)}
        aria-label={props.placeholder}
        aria-pressed={!isHidden}
        style={{ position: 'absolute', right: spaceTokens.$4, top: '50%', marginTop: -ICON_SIZE / 2 }}
      >
        <Icon name={isHidden ? 'eye-off' : 'eye'} size={ICON_SIZE} />
      </PressableOpacity>
    </View>
  )
}
