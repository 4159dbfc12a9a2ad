import type { ReactNode } from 'react'
import type { PressableProps } from 'react-native'

/** Not needed on phones, where `Pressable` supports `hitSlop`. */
export const TouchArea = (_: Pick<PressableProps, 'hitSlop'>) => null as ReactNode
