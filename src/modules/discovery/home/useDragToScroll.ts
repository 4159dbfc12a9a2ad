import type { RefCallback } from 'react'
import type { FlatList } from 'react-native'

/** Does nothing on phones, where lists handle drags themselves. */
export const useDragToScroll = (): RefCallback<FlatList> | undefined => undefined
