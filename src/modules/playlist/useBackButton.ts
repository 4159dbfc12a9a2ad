import { router, useFocusEffect } from 'expo-router'
import { useCallback } from 'react'
import { BackHandler } from 'react-native'
import { useValueAsRef } from '@/components/useValueAsRef'
import { isAndroid } from '@/state/platformFacts'

/** Makes Android's back button call `onBack` if there is no previous screen. Otherwise it would close the app. */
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
