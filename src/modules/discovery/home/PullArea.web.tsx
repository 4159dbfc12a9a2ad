import { type ReactElement, useEffect, useRef } from 'react'
import { View } from 'react-native'
import { type Pull, pullTo, releasePull } from './pull'

interface PullAreaProps {
  pull: Pull
  children: ReactElement
}

/**
 * Detects pull-to-refresh in browsers. Uses touch events, because browsers cancel a gesture's pointer events as soon as
 * they scroll the list.
 */
export function PullArea({ pull, children }: PullAreaProps) {
  const area = useRef<View>(null)

  useEffect(() => {
    const element = area.current as unknown as HTMLElement
    const controller = new AbortController()
    const options = { passive: true, signal: controller.signal }
    let start = { x: 0, y: 0 }
    /** Whether the finger moves down rather than sideways. Undefined until it has moved far enough to tell. */
    let isDown: boolean | undefined
    const readPosition = ({ touches: [touch] }: TouchEvent) => ({
      x: touch?.clientX ?? 0,
      y: touch?.clientY ?? 0,
    })
    function follow(event: TouchEvent) {
      const { x, y } = readPosition(event)
      // A swipe that starts horizontally scrolls a row of covers. It doesn't pull the list, even if it continues down.
      if (Math.abs(x - start.x) >= 10) isDown ??= false
      if (y - start.y >= 10) isDown ??= true
      if (isDown) pullTo(pull, y - start.y)
    }
    function begin(event: TouchEvent) {
      start = readPosition(event)
      isDown = undefined
    }
    element.addEventListener('touchstart', begin, options)
    element.addEventListener('touchmove', follow, options)
    element.addEventListener('touchend', () => releasePull(pull), options)
    element.addEventListener('touchcancel', () => releasePull(pull), options)
    return () => controller.abort()
  }, [pull])

  return (
    <View ref={area} style={{ flex: 1 }}>
      {children}
    </View>
  )
}
