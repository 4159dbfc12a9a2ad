import type { ReactElement } from 'react'
import { FlatList, StyleSheet } from 'react-native'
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
}

/** Shows a list from the service. If a refetch fails, the previous list stays visible. */
export function HistoryList<Entry>({
  entries,
  request,
  emptyText,
  emptyIcon,
  getKey,
  renderEntry,
}: HistoryListProps<Entry>) {
  // The error has no retry button, because the request is repeated automatically.
  if (!entries) return request.isFetchedAfterMount ? <ErrorState /> : <LoadingSpinnerFullScreen />
  if (entries.length === 0) return <EmptyState icon={emptyIcon} message={emptyText} />
  return (
    <FlatList
      data={entries}
      keyExtractor={(entry) => String(getKey(entry))}
      renderItem={({ item }) => renderEntry(item)}
      // Render the rows of 11 screens. With fewer, a fast scroll often stops at the last rendered row. More (the default
      // is 21) take long on cheap phones.
      windowSize={11}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.content}
    />
  )
}

const styles = StyleSheet.create({ content: { paddingTop: SCREEN_PADDING } })
