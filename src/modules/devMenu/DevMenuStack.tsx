import { Redirect, Stack } from 'expo-router'
import { useState } from 'react'
import { closeScreen } from '@/components/closeScreen'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { NestedStack } from '@/components/NestedStack'
import { PressableOpacity } from '@/components/PressableOpacity'
import { isDevMenuUnlocked } from '@/modules/devMenuGate'

const titles = {
  'user-info': 'User Info',
  unleash: 'Unleash',
  'content-branches': 'Migrate to Branch / SI Test',
  'store-dev': 'Store',
  'storage-info': 'Storage Info',
  'navigation-history': 'Navigation History',
  'rate-us-debug': 'Rate-Us Debug',
}

const CloseButton = () => (
  <PressableOpacity onPress={closeScreen} hitSlop={25} aria-label="Close" style={{ marginRight: 16 }}>
    <Icon name="close" size={26} />
  </PressableOpacity>
)

/** The screens of the developer menu. Redirects to the home screen if the menu isn't unlocked on this device. */
export function DevMenuStack() {
  // Read once, so that the menu stays open when a tester clears the stored data.
  const [isUnlocked] = useState(isDevMenuUnlocked)
  if (!isUnlocked) return <Redirect href="/" />
  return (
    <NestedStack>
      <Stack.Screen
        name="index"
        options={{
          headerShown: false,
          presentation: 'transparentModal',
          contentStyle: { backgroundColor: colors.dark.background },
        }}
      />
      <Stack.Screen name="developer" options={{ title: 'Developer', headerRight: CloseButton }} />
      <Stack.Screen name="restart" options={{ title: 'Restart', presentation: 'containedModal' }} />
      {Object.entries(titles).map(([name, title]) => (
        <Stack.Screen key={name} name={name} options={{ title }} />
      ))}
    </NestedStack>
  )
}
