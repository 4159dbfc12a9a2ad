import { useNavigation } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

/** For a screen that the viewer has left, by the phone's "back" too, but not for one that a link has cleared away. */
export function useOnLeave(onLeave: () => void) {
  const navigation = useNavigation()
  const tell = useEffectEvent(onLeave)
  useEffect(() => {
    let isClearedAway = false
    const stopListening = navigation.addListener('beforeRemove', ({ data }) => {
      isClearedAway = data.action.type === 'POP_TO_TOP'
    })
    return () => {
      stopListening()
      if (!isClearedAway) tell()
    }
  }, [navigation])
}
