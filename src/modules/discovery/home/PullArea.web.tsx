import { type ReactElement, useEffect, useRef } from 'react'
import { View } from 'react-native'
import { letGo, type Pull, pullTo } from './pull'

interface PullAreaProps {
  pull: Pull
  children: ReactElement
}

/** By touch events: a browser ends the pointer's events, on which gestures rest, once it scrolls the list. */
export function PullArea({ pull, children }: PullAreaProps) {
  const area = useRef<View>(null)

  useEffect(() => {
    const element = area.current as unknown as HTMLElement
    const controller = new AbortController()
    const options = { passive: true, signal: controller.signal }
    let start = { x: 0, y: 0 }
    /** Unknown until the finger has gone far enough to tell. */
    let isDown: boolean | undefined
    const placeOf = ({ touches: [touch] }: TouchEvent) => ({ x: touch?.clientX ?? 0, y: touch?.clientY ?? 0 })
    function follow(event: TouchEvent) {
      const { x, y } = placeOf(event)
      // As on phones: whoever begins sideways moves a row of covers, however far they drift.
      if (Math.abs(x - start.x) >= 10) isDown ??= false
      if (y - start.y >= 10) isDown ??= true
      if (isDown) pullTo(pull, y - start.y)
    }
    function begin(event: TouchEvent) {
      start = placeOf(event)
      isDown = undefined
    }
    element.addEventListener('touchstart', begin, options)
    element.addEventListener('touchmove', follow, options)
    element.addEventListener('touchend', () => letGo(pull), options)
    element.addEventListener('touchcancel', () => letGo(pull), options)
    return () => controller.abort()
  }, [pull])

  return (
    <View ref={area} style={{ flex: 1 }}>
      {children}
    </View>
  )
}
