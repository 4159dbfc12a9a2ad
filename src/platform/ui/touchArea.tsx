import type { ReactNode } from 'react'
import type { PressableProps } from 'react-native'

/** Renders nothing on phones, where `Pressable` supports `hitSlop`. */
export const TouchArea = (_: Pick<PressableProps, 'hitSlop'>) => null as ReactNode
