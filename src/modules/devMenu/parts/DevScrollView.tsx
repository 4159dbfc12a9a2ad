import type { ReactNode } from 'react'
import { ScrollView } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

export function DevScrollView({ children, gap = 12 }: { children: ReactNode; gap?: number }) {
  const { bottom } = useSafeAreaInsets()
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={{ gap, paddingBottom: bottom + 16 }}
    >
      {children}
    </ScrollView>
  )
}
