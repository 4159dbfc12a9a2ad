import type { RefCallback } from 'react'
import type { FlatList } from 'react-native'

/** Phones scroll their lists by themselves. */
export const useDragToScroll = (): RefCallback<FlatList> | undefined => undefined
