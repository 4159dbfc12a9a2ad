import type { ReactElement } from 'react'
import { Gesture, GestureDetector } from 'react-native-gesture-handler'
import { letGo, type Pull, pullTo } from './pull'

interface PullAreaProps {
  pull: Pull
  /** The list, which goes on scrolling by itself. */
  children: ReactElement
}

export function PullArea({ pull, children }: PullAreaProps) {
  const pan = Gesture.Pan()
    // Only downwards: the rows of covers keep their swipes.
    .activeOffsetY(10)
    .failOffsetX([-10, 10])
    .onUpdate(({ translationY }) => pullTo(pull, translationY))
    .onFinalize(() => letGo(pull))
  return <GestureDetector gesture={Gesture.Simultaneous(pan, Gesture.Native())}>{children}</GestureDetector>
}
