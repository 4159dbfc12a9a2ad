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
    let start = 0
    const yOf = (event: TouchEvent) => event.touches[0]?.clientY ?? 0
    element.addEventListener('touchstart', (event) => (start = yOf(event)), options)
    element.addEventListener('touchmove', (event) => pullTo(pull, yOf(event) - start), options)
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
