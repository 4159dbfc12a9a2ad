import type { ReactElement } from 'react'
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native'
import { EmptyState } from '@/components/EmptyState'
import { ErrorState } from '@/components/ErrorState'
import type { IconProps } from '@/components/Icon'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'
import { SCREEN_PADDING } from '@/state/appConstants'

interface HistoryListProps<Entry> {
  /** In the service's order; none before its first answer. */
  entries: Entry[] | undefined
  request: { isError: boolean }
  emptyText: string
  emptyIcon: Extract<IconProps, { family?: 'Ionicons' }>['name']
  keyOf: (entry: Entry) => string | number
  renderEntry: (entry: Entry) => ReactElement
  /** Where no text can wrap: a long list then shows any part of itself without drawing all before it. */
  rowHeight?: number
}

/** What the service has written down for the viewer. A list that was read before stays when a later call fails. */
export function HistoryList<Entry>({
  entries,
  request,
  emptyText,
  emptyIcon,
  keyOf,
  renderEntry,
  rowHeight,
}: HistoryListProps<Entry>) {
  // Larger letters may need more lines.
  const height = useWindowDimensions().fontScale > 1 ? undefined : rowHeight
  // Whoever opens the screen again asks again.
  if (!entries) return request.isError ? <ErrorState /> : <LoadingSpinnerFullScreen />
  if (entries.length === 0) return <EmptyState icon={emptyIcon} message={emptyText} />
  return (
    <FlatList
      data={entries}
      keyExtractor={(entry) => String(keyOf(entry))}
      renderItem={({ item }) => <View style={{ height }}>{renderEntry(item)}</View>}
      getItemLayout={
        height
          ? (_, index) => ({ index, length: height, offset: SCREEN_PADDING + height * index })
          : undefined
      }
      // In screens: a row takes a cheap phone a while, and there may be thousands.
      windowSize={5}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.content}
    />
  )
}

const styles = StyleSheet.create({ content: { paddingTop: SCREEN_PADDING } })
