import { useNavigation } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

/** The navigation actions that replace the open screens when the viewer opens a link. */
const linkActions = ['POP_TO_TOP', 'REPLACE']

/** Calls back when the viewer has left this screen with back navigation, not when a link has replaced it. */
export function useOnBack(onBack: () => void) {
  const navigation = useNavigation()
  const handleBack = useEffectEvent(onBack)
  useEffect(() => {
    let isReplaced = false
    const stopListening = navigation.addListener('beforeRemove', ({ data }) => {
      isReplaced = linkActions.includes(data.action.type)
    })
    return () => {
      stopListening()
      if (!isReplaced) handleBack()
    }
  }, [navigation])
}
