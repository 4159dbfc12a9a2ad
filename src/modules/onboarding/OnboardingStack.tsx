import { Stack, useFocusEffect, useNavigation } from 'expo-router'
import { useCallback, useEffect } from 'react'
import { BackHandler } from 'react-native'
import { shieldedScreen } from '@/components/TouchShield'
import { isAndroid } from '@/state/platformFacts'

const screenOptions = { headerShown: false, contentStyle: { width: '100%' } } as const

/** The screens of onboarding. Each screen replaces the previous one, and back navigation is blocked. */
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
      // If this is the only screen, Android's back button closes the app without emitting `beforeRemove`. So block the
      // button here.
      if (!isAndroid) return
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => true)
      return () => subscription.remove()
    }, []),
  )

  return <Stack screenOptions={screenOptions} screenLayout={shieldedScreen} />
}
