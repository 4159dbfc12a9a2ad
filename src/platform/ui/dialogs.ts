import { useSyncExternalStore } from 'react'
import { Alert, type AlertButton, Platform } from 'react-native'

export type DialogButton = {
  text: string
  style?: AlertButton['style']
  /** `text` is what the viewer has typed. It is only set for prompts. */
  onPress?: (text?: string) => void
}

export type Dialog = {
  id: number
  title: string
  message?: string
  buttons: DialogButton[]
  /** Adds a text field. */
  input?: { placeholder?: string }
  /** Whether a press outside of the dialog closes it. This has no effect on iOS. */
  isCancelable?: boolean
}

/** Dialogs that the app draws itself. The first one is shown, the others wait. */
let queue: Dialog[] = []
let lastId = 0
const listeners = new Set<() => void>()

function setQueue(dialogs: Dialog[]) {
  queue = dialogs
  for (const listener of listeners) listener()
}

const show = (dialog: Omit<Dialog, 'id'>) => setQueue([...queue, { id: ++lastId, ...dialog }])

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** Returns the dialog that `DialogHost` should draw. */
export const useDialog = () => useSyncExternalStore(subscribe, () => queue[0])

export function answerDialog(dialog: Dialog, button?: DialogButton, text?: string) {
  if (!queue.includes(dialog)) return
  setQueue(queue.filter((other) => other !== dialog))
  button?.onPress?.(text)
}

/**
 * Shows the system's alert on phones, and a dialog that the app draws in browsers. Workaround: in react-native-web
 * 0.21.4 `Alert` does nothing.
 */
export function alert(
  title: string,
  message?: string,
  buttons: DialogButton[] = [{ text: 'OK' }],
  { isCancelable = false }: Pick<Dialog, 'isCancelable'> = {},
) {
  if (Platform.OS === 'web') show({ title, message, buttons, isCancelable })
  else Alert.alert(title, message, buttons, { cancelable: isCancelable })
}

/** Asks for a text in a dialog that the app draws, because `Alert.prompt` only exists on iOS and has no placeholder. */
export function prompt(title: string, message: string, buttons: DialogButton[], input: Dialog['input'] = {}) {
  show({ title, message, buttons, input })
}
