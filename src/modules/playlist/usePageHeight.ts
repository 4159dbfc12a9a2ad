import { useState } from 'react'
import type { LayoutChangeEvent } from 'react-native'
import { windowDimensions } from '@/components/window'
import { localStorage } from '@/state/storage/localStorage'

/** Height of a page in whole points. The last one is kept, so that the first page doesn't jump next time. */
export function usePageHeight() {
  const [pageHeight, setPageHeight] = useState(
    () => localStorage.get('actualScreenHeight') ?? Math.round(windowDimensions.height),
  )

  function measurePage({ nativeEvent }: LayoutChangeEvent) {
    const { width } = nativeEvent.layout
    const height = Math.round(nativeEvent.layout.height)
    if (height <= 0) return
    setPageHeight(height)
    // Measured on its side, the screen would place the first upright page wrongly.
    if (height >= width) localStorage.save('actualScreenHeight', height)
  }

  return { pageHeight, measurePage }
}
