import { AppState, Platform } from 'react-native'

const LONGEST_WAIT = 3000

// Some browsers can't tell when they have time.
const whenIdle = globalThis.requestIdleCallback ?? ((begin: () => void) => setTimeout(begin, 200))

let begin = () => {}

/** What a returning viewer's first screen can do without waits for this, so as not to delay it. */
export const firstScreen = new Promise<void>((resolve) => {
  begin = resolve
})

/** The first screen is being drawn; once it is, the thread has time for more. */
export function expectFirstScreen() {
  const expect = () => void whenIdle(() => begin(), { timeout: LONGEST_WAIT })
  if (!isUnseen()) return expect()
  const subscription = AppState.addEventListener('change', () => {
    if (isUnseen()) return
    subscription.remove()
    expect()
  })
}

/** A silent push starts an iPhone's app with all its screens, maybe hours before anybody opens it. */
const isUnseen = () => Platform.OS === 'ios' && AppState.currentState === 'background'
