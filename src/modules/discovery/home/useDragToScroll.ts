import type { RefCallback } from 'react'
import type { FlatList } from 'react-native'

/** Only browsers need this. On phones, lists handle drags themselves. */
export const useDragToScroll = (): RefCallback<FlatList> | undefined => undefined
