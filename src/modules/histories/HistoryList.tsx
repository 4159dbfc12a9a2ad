import type { ReactElement } from 'react'
import { FlatList, StyleSheet } from 'react-native'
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
}

/** What the service has written down for the viewer. A list that was read before stays when a later call fails. */
export function HistoryList<Entry>({
  entries,
  request,
  emptyText,
  emptyIcon,
  keyOf,
  renderEntry,
}: HistoryListProps<Entry>) {
  // Whoever opens the screen again asks again.
  if (!entries) return request.isError ? <ErrorState /> : <LoadingSpinnerFullScreen />
  if (entries.length === 0) return <EmptyState icon={emptyIcon} message={emptyText} />
  return (
    <FlatList
      data={entries}
      keyExtractor={(entry) => String(keyOf(entry))}
      renderItem={({ item }) => renderEntry(item)}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.content}
    />
  )
}

const styles = StyleSheet.create({ content: { paddingTop: SCREEN_PADDING } })
