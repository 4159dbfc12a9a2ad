import type { ReactElement } from 'react'
import { Gesture, GestureDetector } from 'react-native-gesture-handler'
import { type Pull, pullTo, releasePull } from './pull'

interface PullAreaProps {
  pull: Pull
  /** The list. It can scroll while the pull gesture is active. */
  children: ReactElement
}

export function PullArea({ pull, children }: PullAreaProps) {
  const pan = Gesture.Pan()
    // Only react to downward drags, so that the rows of covers can handle horizontal swipes.
    .activeOffsetY(10)
    .failOffsetX([-10, 10])
    .onUpdate(({ translationY }) => pullTo(pull, translationY))
    .onFinalize(() => releasePull(pull))
  return <GestureDetector gesture={Gesture.Simultaneous(pan, Gesture.Native())}>{children}</GestureDetector>
}
