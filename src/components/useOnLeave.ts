import { useNavigation } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

/** What a link does with the screens that are open. */
const clearingActions = ['POP_TO_TOP', 'REPLACE']

/** For a screen that the viewer leaves by the phone's or the browser's "back", and that no link has cleared away. */
export function useOnLeave(onLeave: () => void) {
  const navigation = useNavigation()
  const tell = useEffectEvent(onLeave)
  useEffect(() => {
    let isClearedAway = false
    const stopListening = navigation.addListener('beforeRemove', ({ data }) => {
      isClearedAway = clearingActions.includes(data.action.type)
    })
    return () => {
      stopListening()
      if (!isClearedAway) tell()
    }
  }, [navigation])
}
