import type { FlatList } from 'react-native'
import { tabStorage } from '@/platform/storage/browserStorage'
import { getDataOwnerId } from '@/state/dataOwner'

const read = (name: string) => tabStorage.getItem(`search-${name}:${getDataOwnerId()}`) ?? ''
const store = (name: string, value: unknown) =>
  tabStorage.setItem(`search-${name}:${getDataOwnerId()}`, String(value))

/** Restores the search text after a reload, as browsers do in forms. */
export const readStoredText = () => read('text')
export const storeText = (text: string) => store('text', text)

/** Scroll position of the list when the viewer opened a series from it. */
export const readScrollPosition = () => Number(read('place'))
export const storeScrollPosition = (list: FlatList | null) =>
  store('place', list?.getScrollableNode().scrollTop ?? 0)
