import type { ReactNode } from 'react'
import type { PressableProps } from 'react-native'

/** Phones widen the touch area of a pressable by its `hitSlop`. */
export const TouchArea = (_: Pick<PressableProps, 'hitSlop'>) => null as ReactNode
