import { useSyncExternalStore } from 'react'
import { Alert, type AlertButton, Platform } from 'react-native'

export type DialogButton = {
  text: string
  style?: AlertButton['style']
  /** Receives the typed text of a prompt. */
  onPress?: (text?: string) => void
}

export type Dialog = {
  id: number
  title: string
  message?: string
  buttons: DialogButton[]
  /** Present when the dialog asks for a text. */
  input?: { placeholder?: string }
  /** A press beside it closes it, and answers nothing. Alerts of iOS never do. */
  isCancelable?: boolean
}

/** Dialogs of our own, the oldest first: it is the one on screen. */
let waiting: Dialog[] = []
let lastId = 0
const listeners = new Set<() => void>()

function setWaiting(dialogs: Dialog[]) {
  waiting = dialogs
  for (const listener of listeners) listener()
}

const show = (dialog: Omit<Dialog, 'id'>) => setWaiting([...waiting, { id: ++lastId, ...dialog }])

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** The dialog to draw; the app mounts one host that does. */
export const useDialog = () => useSyncExternalStore(subscribe, () => waiting[0])

export function answerDialog(dialog: Dialog, button?: DialogButton, text?: string) {
  if (!waiting.includes(dialog)) return
  setWaiting(waiting.filter((other) => other !== dialog))
  button?.onPress?.(text)
}

/** The system's alert on phones; a browser has none that fits. */
export function alert(
  title: string,
  message?: string,
  buttons: DialogButton[] = [{ text: 'OK' }],
  { isCancelable = false }: Pick<Dialog, 'isCancelable'> = {},
) {
  if (Platform.OS === 'web') show({ title, message, buttons, isCancelable })
  else Alert.alert(title, message, buttons, { cancelable: isCancelable })
}

/** Asks for a text. Only iOS has a prompt of its own, and that one knows no placeholder. */
export function prompt(title: string, message: string, buttons: DialogButton[], input: Dialog['input'] = {}) {
  show({ title, message, buttons, input })
}
