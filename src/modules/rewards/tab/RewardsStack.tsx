import { Stack } from 'expo-router'
import { colors } from '@/components/colors'
import { NestedStack } from '@/components/NestedStack'

const contentStyle = { backgroundColor: colors.dark.background }

export const RewardsStack = () => (
  <NestedStack hidesHeader>
    <Stack.Screen name="index" options={{ contentStyle }} />
  </NestedStack>
)
