import { useFocusEffect } from 'expo-router'
import { useCallback, useRef, useState } from 'react'
import { type TextInput as PlatformTextInput, StyleSheet, View } from 'react-native'
import Animated from 'react-native-reanimated'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { TextInput } from '@/components/TextInput'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'

interface SearchBoxProps {
  text: string
  onChangeText: (text: string) => void
  /** Clears the text, so that the whole catalogue is shown. */
  onClear: () => void
}

/** The search field, which gets the focus whenever its screen is shown. */
export function SearchBox({ text, onChangeText, onClear }: SearchBoxProps) {
  const { t } = useTranslation()
  const input = useRef<PlatformTextInput>(null)
  const [isActive, setIsActive] = useState(true)
  const [cancelWidth, setCancelWidth] = useState<number>()
  const isCancelShown = isActive || text !== ''

  useFocusEffect(useCallback(() => input.current?.focus(), []))

  function cancel() {
    onClear()
    setIsActive(false)
    input.current?.blur()
  }

  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <TextInput
          ref={input}
          testID="SearchBox__input-field"
          aria-label={t('search:search')}
          placeholder={t('search:placeholder')}
          value={text}
          onChangeText={onChangeText}
          onFocus={() => setIsActive(true)}
          autoCorrect={false}
          returnKeyType="search"
          numberOfLines={1}
          style={[styles.input, text !== '' && styles.besideClear]}
        />
        {text !== '' && (
          <PressableOpacity
            testID="SearchBox__clear-input-field"
            aria-label={t('search:clear')}
            onPress={() => {
              onClear()
              input.current?.focus()
            }}
            style={styles.clear}
          >
            <Icon name="close-circle" size={24} color={colors.dark.grey.light} />
          </PressableOpacity>
        )}
      </View>
      <Animated.View
        style={[
          styles.cancelFrame,
          {
            width: isCancelShown ? cancelWidth : 0,
            opacity: isCancelShown ? 1 : 0,
            transitionProperty: ['width', 'opacity'],
            transitionDuration: 200,
            transitionTimingFunction: 'ease-in-out',
          },
        ]}
      >
        <PressableOpacity
          hitSlop={25}
          disabled={!isCancelShown}
          onPress={cancel}
          // Ignore a width of 0, which browsers report while another screen hides this one.
          onLayout={({ nativeEvent }) =>
            nativeEvent.layout.width > 0 && setCancelWidth(nativeEvent.layout.width)
          }
          style={[styles.cancel, cancelWidth !== undefined && styles.measured]}
        >
          <Text numberOfLines={1} selectable={false}>
            {t('search:cancel')}
          </Text>
        </PressableOpacity>
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', maxHeight: 55, marginHorizontal: SCREEN_PADDING },
  field: { flex: 1, justifyContent: 'center' },
  input: {
    borderColor: '#443F3C',
    paddingVertical: 11,
    paddingHorizontal: 14,
    fontSize: 14,
  },
  besideClear: { paddingRight: 32 },
  clear: { position: 'absolute', right: 6 },
  cancelFrame: { height: 44, overflow: 'hidden' },
  cancel: { height: 44, justifyContent: 'center', paddingLeft: 12 },
  // Keeps the "Cancel" button at its full width while its parent shrinks to hide it. Only applied after the button was
  // measured, because until then the parent gets its width from the button.
  measured: { position: 'absolute', left: 0 },
})
