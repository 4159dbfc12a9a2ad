import { useRef, useState } from 'react'
import { KeyboardAvoidingView, Modal, Pressable, StyleSheet } from 'react-native'
import { answerDialog, type Dialog, type DialogButton, useDialog } from '@/platform/ui/dialogs'
import { Box } from './Box'
import { Button } from './Button'
import { colors } from './colors'
import { useAppModal } from './modals'
import { Text } from './Text'
import { TextInput } from './TextInput'

/** Draws the alerts and prompts for which there is no system dialog. Mounted once, next to the screens. */
export function DialogHost() {
  const dialog = useDialog()
  const [shown, setShown] = useState(dialog)
  const pressedBackdropOf = useRef<Dialog>(undefined)
  // Clips keep playing behind the dialog, as they do behind a system dialog.
  const isOpen = useAppModal(Boolean(dialog), { pausesClips: false })
  // The previous dialog stays visible while it fades out.
  if (dialog && dialog !== shown) setShown(dialog)

  const cancel = dialog && findCancel(dialog.buttons)
  return (
    <Modal
      transparent
      statusBarTranslucent
      animationType="fade"
      visible={isOpen}
      onRequestClose={() => cancel && answerDialog(dialog, cancel)}
      aria-label={shown?.title}
    >
      <KeyboardAvoidingView behavior="padding" style={styles.backdrop}>
        {dialog?.isCancelable && (
          <Pressable
            style={StyleSheet.absoluteFill}
            // A press outside of the dialog closes it. But if a long press has opened the dialog, lifting the finger
            // must not close it, so ignore presses that began before the dialog was open.
            onPressIn={() => {
              pressedBackdropOf.current = dialog
            }}
            onPress={() => pressedBackdropOf.current === dialog && answerDialog(dialog)}
            tabIndex={-1}
            aria-hidden
          />
        )}
        {shown && <Card key={shown.id} dialog={shown} />}
      </KeyboardAvoidingView>
    </Modal>
  )
}

/** Returns the button whose action runs when the viewer presses Escape or Android's back button. */
const findCancel = (buttons: DialogButton[]) =>
  buttons.length === 1 ? buttons[0] : buttons.find((button) => button.style === 'cancel')

function Card({ dialog }: { dialog: Dialog }) {
  const [text, setText] = useState('')
  const { title, message, buttons, input } = dialog
  const actions = buttons.filter((button) => button.style !== 'cancel')
  const isDestructive = buttons.some(({ style }) => style === 'destructive')
  // The highlighted button, which viewers press out of habit.
  const main = isDestructive ? findCancel(buttons) : actions.length === 1 && actions[0]
  const direction = buttons.length === 2 ? 'row' : 'column'
  const answer = (button: DialogButton) => answerDialog(dialog, button, input && text)

  return (
    <Box
      width="100%"
      maxWidth={340}
      padding={24}
      gap={20}
      borderRadius={16}
      backgroundColor={colors.dark.backgroundAlt.secondary}
    >
      <Box gap={6}>
        <Text size="lg" weight="bold" textAlign="center" role="heading">
          {title}
        </Text>
        {message ? (
          <Text size="sm" textAlign="center" color={colors.dark.textAlt.secondary}>
            {message}
          </Text>
        ) : null}
      </Box>
      {input && (
        <TextInput
          autoFocus
          placeholder={input.placeholder}
          aria-label={title}
          value={text}
          onChangeText={setText}
          onSubmitEditing={() => actions[0] && answer(actions[0])}
          style={styles.input}
        />
      )}
      {/* In browsers, the first button in the document gets the focus. For a destructive action, that must be the cancel
      button, so it comes first in the document, but is still drawn last. */}
      <Box flexDirection={isDestructive ? `${direction}-reverse` : direction} gap={12}>
        {(isDestructive ? [...buttons].reverse() : buttons).map((button) => (
          <Button
            key={button.text}
            text={button.text}
            flex={buttons.length === 2 ? 1 : undefined}
            color={button === main ? colors.dark.accent.primary : colors.dark.grey.normal}
            onPress={() => answer(button)}
          />
        ))}
      </Box>
    </Box>
  )
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  input: { borderColor: colors.dark.grey.normal, paddingVertical: 12, paddingHorizontal: 12 },
})
