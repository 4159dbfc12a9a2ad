import { Stack } from 'expo-router'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { NestedStack } from '@/components/NestedStack'
import { SCREEN_PADDING } from '@/state/appConstants'

export function ShelvesStack() {
  const { top } = useSafeAreaInsets()
  return (
    <NestedStack hidesHeader contentStyle={{ padding: SCREEN_PADDING, paddingTop: top + SCREEN_PADDING }}>
      <Stack.Screen name="index" options={{ title: 'Shelves' }} />
    </NestedStack>
  )
}
