import { useEffect, useEffectEvent } from 'react'
import { AppState } from 'react-native'

/** Calls back whenever the app becomes active after it was inactive or in the background. */
export function useReturnToForeground(onReturn: () => void) {
  const handleReturn = useEffectEvent(onReturn)

  useEffect(() => {
    let previous = AppState.currentState
    const subscription = AppState.addEventListener('change', (next) => {
      const wasAway = previous === 'inactive' || previous === 'background'
      previous = next
      if (wasAway && next === 'active') handleReturn()
    })
    return () => subscription.remove()
  }, [])
}
