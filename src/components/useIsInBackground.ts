import { useSyncExternalStore } from 'react'
import { AppState } from 'react-native'

function listen(onChange: () => void) {
  const subscription = AppState.addEventListener('change', onChange)
  return () => subscription.remove()
}

export const useIsInBackground = () =>
  useSyncExternalStore(listen, () => AppState.currentState === 'background')
