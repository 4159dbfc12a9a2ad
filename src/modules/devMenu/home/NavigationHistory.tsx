import { FlatList } from 'react-native'
import { Text } from '@/components/Text'
import { useSession } from '@/state/hooks'
import { toClock } from './toClock'

/** Lists the screens that were opened since the app was launched, the latest first. */
export function NavigationHistory() {
  const { navigationHistory } = useSession()
  return (
    <FlatList
      data={navigationHistory}
      keyExtractor={(_, index) => String(navigationHistory.length - index)}
      renderItem={({ item }) => (
        <Text numberOfLines={1} paddingVertical={6}>{`${toClock(item.at)} ${item.pathname}`}</Text>
      )}
    />
  )
}
