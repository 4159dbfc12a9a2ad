import { useCallback } from 'react'
import type { FlatList } from 'react-native'

/** Keeps the first visible shelf in place when shelves are added or removed above it, unless the list is at its top. */
export const useStableScrollPosition = () => ({
  ref: useCallback((list: FlatList | null) => {
    const area: HTMLElement | undefined = list?.getScrollableNode()
    if (area) return anchorScroll(area)
  }, []),
})

function anchorScroll(area: HTMLElement) {
  const content = area.firstElementChild as HTMLElement
  let tops = new Map<Element, number>()
  // The browser's own anchoring doesn't work for hidden lists, and this list can change while the player hides it.
  area.style.setProperty('overflow-anchor', 'none')

  // Runs before the browser paints the changed list, and when a hidden list becomes visible again.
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
