import { Redirect, Stack } from 'expo-router'
import { useState } from 'react'
import { useCommonScreenOptions } from '@/components/useCommonScreenOptions'
import { localStorage } from '@/state/storage/localStorage'

/** Only who has given a developer's code comes in. Asked once, so that a wipe of the data doesn't shut the menu. */
export function DevMenuStack() {
  const [isUnlocked] = useState(() => localStorage.get('devMenuUnlocked') === true)
  const { options } = useCommonScreenOptions()
  if (!isUnlocked) return <Redirect href="/" />
  return <Stack screenOptions={{ ...options, presentation: 'card' }} />
}
