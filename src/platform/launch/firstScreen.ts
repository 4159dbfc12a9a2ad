import { AppState, Platform } from 'react-native'

const IDLE_TIMEOUT_MS = 3000

// Safari has no `requestIdleCallback`, so wait for a fixed time there.
const whenIdle = globalThis.requestIdleCallback ?? ((callback: () => void) => setTimeout(callback, 200))

let resolveFirstScreen = () => {}

/** Resolves when the first screen is drawn. Await this before work that the first screen doesn't need. */
export const firstScreen = new Promise<void>((resolve) => {
  resolveFirstScreen = resolve
})

/** Call this when the first screen starts to render. `firstScreen` resolves as soon as the app is idle. */
export function expectFirstScreen() {
  const resolveWhenIdle = () => void whenIdle(() => resolveFirstScreen(), { timeout: IDLE_TIMEOUT_MS })
  if (!isInBackground()) return resolveWhenIdle()
  const subscription = AppState.addEventListener('change', () => {
    if (isInBackground()) return
    subscription.remove()
    resolveWhenIdle()
  })
}

/**
 * On iOS a silent push can launch the app in the background, with all its screens, hours before the viewer opens it.
 */
const isInBackground = () => Platform.OS === 'ios' && AppState.currentState === 'background'
