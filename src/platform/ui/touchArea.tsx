import type { ReactNode } from 'react'
import type { PressableProps } from 'react-native'

/** Renders nothing on phones, where the `hitSlop` of a `Pressable` already enlarges its touch area. */
export const TouchArea = (_: Pick<PressableProps, 'hitSlop'>) => null as ReactNode
