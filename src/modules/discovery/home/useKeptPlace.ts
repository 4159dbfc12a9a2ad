import type { FlatList, FlatListProps } from 'react-native'

type ListProps = Pick<FlatListProps<unknown>, 'maintainVisibleContentPosition'> & {
  ref?: (list: FlatList | null) => void
}

/** Phones hold the first shelf in view where it is when others come or go above it, but for a list at its top. */
const props: ListProps = {
  maintainVisibleContentPosition: { minIndexForVisible: 0, autoscrollToTopThreshold: 1 },
}

export const useKeptPlace = () => props
