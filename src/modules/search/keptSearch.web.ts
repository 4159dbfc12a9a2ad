import type { FlatList } from 'react-native'
import { tabStorage } from '@/platform/storage/browserStorage'
import { getDataOwnerId } from '@/state/dataOwner'

const read = (name: string) => tabStorage.getItem(`search-${name}:${getDataOwnerId()}`) ?? ''
const keep = (name: string, value: unknown) =>
  tabStorage.setItem(`search-${name}:${getDataOwnerId()}`, String(value))

/** What was typed into the search is there again after a reload, as in any page's form. */
export const readKeptText = () => read('text')
export const keepText = (text: string) => keep('text', text)

/** How far the list was scrolled when the viewer left it for a series. */
export const readKeptPlace = () => Number(read('place'))
export const keepPlace = (list: FlatList | null) => keep('place', list?.getScrollableNode().scrollTop ?? 0)
