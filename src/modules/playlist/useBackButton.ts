import { router, useFocusEffect } from 'expo-router'
import { useCallback } from 'react'
import { BackHandler } from 'react-native'
import { useValueAsRef } from '@/components/useValueAsRef'
import { isAndroid } from '@/state/platformFacts'

/** If there is no previous screen, Android's back button closes the app. This hook makes it call `onBack` instead. */
export function useBackButton(onBack: () => void) {
  const goBack = useValueAsRef(onBack)
  useFocusEffect(
    useCallback(() => {
      if (!isAndroid) return
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
        if (router.canGoBack()) return false
        goBack.current()
        return true
      })
      return () => subscription.remove()
    }, [goBack]),
  )
}
