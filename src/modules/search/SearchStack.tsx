import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { NestedStack } from '@/components/NestedStack'
import { SCREEN_PADDING } from '@/state/appConstants'

export function SearchStack() {
  const { top } = useSafeAreaInsets()
  return (
    <NestedStack
      titleKey="search:search"
      hidesHeader
      contentStyle={{ paddingTop: top + SCREEN_PADDING, paddingBottom: SCREEN_PADDING }}
    />
  )
}
