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
  heightOf?: (entry: Entry) => number
}

/** What the service has written down for the viewer. A list that was read before stays when a later call fails. */
export function HistoryList<Entry>({
  entries,
  request,
  emptyText,
  emptyIcon,
  keyOf,
  renderEntry,
  heightOf,
}: HistoryListProps<Entry>) {
  const { fontScale } = useWindowDimensions()
  // Whoever opens the screen again asks again.
  if (!entries) return request.isError ? <ErrorState /> : <LoadingSpinnerFullScreen />
  if (entries.length === 0) return <EmptyState icon={emptyIcon} message={emptyText} />
  // Larger letters may need more lines.
  const rows = heightOf && fontScale <= 1 ? layOut(entries, heightOf) : undefined
  return (
    <FlatList
      data={entries}
      keyExtractor={(entry) => String(keyOf(entry))}
      renderItem={({ item, index }) => (
        <View style={{ height: rows?.[index]?.length }}>{renderEntry(item)}</View>
      )}
      getItemLayout={rows && ((_, index) => rows[index] as Row)}
      // In screens: a row takes a cheap phone a while, and there may be thousands.
      windowSize={5}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.content}
    />
  )
}

interface Row {
  index: number
  length: number
  offset: number
}

function layOut<Entry>(entries: Entry[], heightOf: (entry: Entry) => number) {
  let offset = SCREEN_PADDING
  return entries.map((entry, index): Row => {
    const row = { index, length: heightOf(entry), offset }
    offset += row.length
    return row
  })
}

const styles = StyleSheet.create({ content: { paddingTop: SCREEN_PADDING } })
