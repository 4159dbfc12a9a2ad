import { Stack, useFocusEffect, useNavigation } from 'expo-router'
import { useCallback, useEffect } from 'react'
import { BackHandler } from 'react-native'
import { shieldedScreen } from '@/components/TouchShield'
import { isAndroid } from '@/state/platformFacts'

const screenOptions = { headerShown: false, contentStyle: { width: '100%' } } as const

/** The first run, which leads onwards only: every step replaces the one before. */
export function OnboardingStack() {
  const navigation = useNavigation()

  useEffect(() => {
    navigation.setOptions({ gestureEnabled: false, headerShown: false })
    return navigation.addListener('beforeRemove', (event) => {
      if (event.data.action.type === 'GO_BACK') event.preventDefault()
    })
  }, [navigation])

  useFocusEffect(
    useCallback(() => {
      // With nothing beneath there is no removal to cancel: Android would close the app.
      if (!isAndroid) return
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => true)
      return () => subscription.remove()
    }, []),
  )

  return <Stack screenOptions={screenOptions} screenLayout={shieldedScreen} />
}
