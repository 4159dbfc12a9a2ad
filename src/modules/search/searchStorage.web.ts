import type { FlatList } from 'react-native'
import { tabStorage } from '@/platform/storage/browserStorage'
import { getDataOwnerId } from '@/state/dataOwner'

const read = (name: string) => tabStorage.getItem(`search-${name}:${getDataOwnerId()}`) ?? ''
const store = (name: string, value: unknown) =>
  tabStorage.setItem(`search-${name}:${getDataOwnerId()}`, String(value))

/** The search text is restored after a reload of the page, as browsers do for text in forms. */
export const readStoredText = () => read('text')
export const storeText = (text: string) => store('text', text)

/** The scroll position of the list when the viewer last opened a series from it. */
export const readScrollPosition = () => Number(read('place'))
export const storeScrollPosition = (list: FlatList | null) =>
  store('place', list?.getScrollableNode().scrollTop ?? 0)
