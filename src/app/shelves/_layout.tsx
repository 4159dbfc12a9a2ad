import { Stack } from 'expo-router'
import { NestedStack } from '@/components/NestedStack'

export default () => (
  <NestedStack>
    <Stack.Screen name="index" options={{ title: 'Shelves' }} />
  </NestedStack>
)
