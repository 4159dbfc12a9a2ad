import type { FlatList } from 'react-native'

/** These functions do nothing on phones, where the search screen is never reloaded. */
export const readStoredText = () => ''
export const storeText = (_text: string) => {}
export const readScrollPosition = () => 0
export const storeScrollPosition = (_list: FlatList | null) => {}
