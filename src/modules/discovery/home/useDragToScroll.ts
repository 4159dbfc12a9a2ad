import type { RefCallback } from 'react'
import type { FlatList } from 'react-native'

/** Has no effect on phones, because their lists handle drags themselves. */
export const useDragToScroll = (): RefCallback<FlatList> | undefined => undefined
