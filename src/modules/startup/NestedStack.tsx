import { Stack } from 'expo-router'
import { useCommonScreenOptions } from './useCommonScreenOptions'

/** The stack of one tab or section. */
export function NestedStack({ hidesHeader = false }: { hidesHeader?: boolean }) {
  const { options } = useCommonScreenOptions()
  return <Stack screenOptions={{ ...options, headerShown: !hidesHeader }} />
}
