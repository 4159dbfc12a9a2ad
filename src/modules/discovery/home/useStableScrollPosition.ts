import type { FlatList, FlatListProps } from 'react-native'

type ListProps = Pick<FlatListProps<unknown>, 'maintainVisibleContentPosition'> & {
  ref?: (list: FlatList | null) => void
}

/** Keeps the first visible shelf in place when shelves are added or removed above it, unless the list is at its top. */
const props: ListProps = {
  maintainVisibleContentPosition: { minIndexForVisible: 0, autoscrollToTopThreshold: 1 },
}

export const useStableScrollPosition = () => props
