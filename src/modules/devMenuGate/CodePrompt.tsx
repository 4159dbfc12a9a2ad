import { useEffect, useRef, useState } from 'react'
import {
  KeyboardAvoidingView,
  Modal,
  type TextInput as PlatformTextInput,
  Pressable,
  StyleSheet,
} from 'react-native'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { useAppModal } from '@/components/modals'
import { Text } from '@/components/Text'
import { TextInput } from '@/components/TextInput'
import { unlockDevMenu } from './access'

const FOCUS_DELAY_MS = 50

type CodePromptProps = { onDismiss: () => void; onGranted: () => void }

export function CodePrompt({ onDismiss, onGranted }: CodePromptProps) {
  const input = useRef<PlatformTextInput>(null)
  const [code, setCode] = useState('')
  const [hasError, setHasError] = useState(false)
  const isOpen = useAppModal(true)

  useEffect(() => {
    // Focus the field after a delay, because Android doesn't show the keyboard for a field that isn't visible yet.
    const timer = setTimeout(() => input.current?.focus(), FOCUS_DELAY_MS)
    return () => clearTimeout(timer)
  }, [])

  async function submit() {
    if (!code) return
    if (await unlockDevMenu(code)) return onGranted()
    setHasError(true)
    setCode('')
  }

  return (
    <Modal
      transparent
      visible={isOpen}
      statusBarTranslucent
      animationType="fade"
      onRequestClose={onDismiss}
      aria-label="Code"
    >
      <KeyboardAvoidingView behavior="padding" style={styles.screen}>
        <Pressable style={styles.backdrop} onPress={onDismiss} role="button" aria-label="Close" />
        <Box
          width="100%"
          maxWidth={320}
          padding={24}
          gap={16}
          borderRadius={16}
          backgroundColor={colors.dark.backgroundAlt.secondary}
        >
          <TextInput
            ref={input}
            secureTextEntry
            placeholder="Code"
            aria-label="Code"
            testID="dev-menu-password-input"
            autoComplete="off"
            autoCorrect={false}
            autoCapitalize="none"
            spellCheck={false}
            returnKeyType="done"
            submitBehavior="submit"
            value={code}
            onChangeText={(text) => {
              setCode(text)
              setHasError(false)
            }}
            onSubmitEditing={submit}
            style={[styles.input, hasError && styles.invalid]}
          />
          <Button text="Submit" testID="dev-menu-password-submit" onPress={submit} />
          {hasError && (
            <Text
              size="sm"
              textAlign="center"
              color={colors.dark.legible.danger}
              role="alert"
              aria-label="Invalid code"
              testID="dev-menu-password-error"
            >
              Invalid code
            </Text>
          )}
        </Box>
      </KeyboardAvoidingView>
    </Modal>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  input: { borderColor: colors.dark.grey.normal, paddingVertical: 12, paddingHorizontal: 12 },
  invalid: { borderColor: colors.dark.dangerText },
})
