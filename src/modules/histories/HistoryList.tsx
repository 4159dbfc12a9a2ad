import type { ReactElement } from 'react'
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native'
import { EmptyState } from '@/components/EmptyState'
import { ErrorState } from '@/components/ErrorState'
import type { IconProps } from '@/components/Icon'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'
import { SCREEN_PADDING } from '@/state/appConstants'

interface HistoryListProps<Entry> {
  /** Undefined until the entries have loaded. */
  entries: Entry[] | undefined
  request: { isFetchedAfterMount: boolean }
  emptyText: string
  emptyIcon: Extract<IconProps, { family?: 'Ionicons' }>['name']
  getKey: (entry: Entry) => string | number
  renderEntry: (entry: Entry) => ReactElement
  /**
   * Returns the height of an entry. With known heights, a long list can scroll to any row without rendering the rows
   * before it. Leave it out if texts can wrap.
   */
  getHeight?: (entry: Entry) => number
}

/** Shows a list from the service. If a refetch fails, the previous list stays visible. */
export function HistoryList<Entry>({
  entries,
  request,
  emptyText,
  emptyIcon,
  getKey,
  renderEntry,
  getHeight,
}: HistoryListProps<Entry>) {
  const { fontScale } = useWindowDimensions()
  // The error has no retry button, because the request is repeated automatically.
  if (!entries) return request.isFetchedAfterMount ? <ErrorState /> : <LoadingSpinnerFullScreen />
  if (entries.length === 0) return <EmptyState icon={emptyIcon} message={emptyText} />
  // With larger system fonts, texts may wrap, and the heights are unknown.
  const rows = getHeight && fontScale <= 1 ? layOut(entries, getHeight) : undefined
  return (
    <FlatList
      data={entries}
      keyExtractor={(entry) => String(getKey(entry))}
      renderItem={({ item, index }) => (
        <View style={{ height: rows?.[index]?.length }}>{renderEntry(item)}</View>
      )}
      getItemLayout={rows && ((_, index) => rows[index] as Row)}
      // Render the rows of 5 screens instead of 21, which is the default: there may be thousands of rows, and cheap
      // phones render them slowly.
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

function layOut<Entry>(entries: Entry[], getHeight: (entry: Entry) => number) {
  let offset = SCREEN_PADDING
  return entries.map((entry, index): Row => {
    const row = { index, length: getHeight(entry), offset }
    offset += row.length
    return row
  })
}

const styles = StyleSheet.create({ content: { paddingTop: SCREEN_PADDING } })
