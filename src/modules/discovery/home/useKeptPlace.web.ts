import { useCallback } from 'react'
import type { FlatList } from 'react-native'

/**
 * Holds the first shelf in view where it is when others come or go above it, but for a list at its top. Browsers do
 * so alone only while the list is in view, and it changes while a series plays over it.
 */
export const useKeptPlace = () => ({
  ref: useCallback((list: FlatList | null) => {
    const area: HTMLElement | undefined = list?.getScrollableNode()
    if (area) return keepPlace(area)
  }, []),
})

function keepPlace(area: HTMLElement) {
  const content = area.firstElementChild as HTMLElement
  let tops = new Map<Element, number>()
  area.style.setProperty('overflow-anchor', 'none')

  // Told before the change is painted, and when the list comes back into view.
  const observer = new ResizeObserver(() => {
    if (area.clientHeight === 0) return
    const [, ...shelves] = [...content.children] as HTMLElement[]
    const first = shelves.find(
      (shelf) => (tops.get(shelf) ?? -Infinity) + shelf.offsetHeight > area.scrollTop,
    )
    if (first && area.scrollTop > 0) area.scrollTop += first.offsetTop - (tops.get(first) ?? 0)
    tops = new Map(shelves.map((shelf) => [shelf, shelf.offsetTop]))
  })
  observer.observe(content)
  return () => observer.disconnect()
}
