import type { FlatList } from 'react-native'

/** A phone's search lives as long as the app. */
export const readKeptText = () => ''
export const keepText = (_text: string) => {}
export const readKeptPlace = () => 0
export const keepPlace = (_list: FlatList | null) => {}
