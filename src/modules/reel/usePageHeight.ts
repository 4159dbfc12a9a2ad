import { useState } from 'react'
import { type LayoutChangeEvent, PixelRatio } from 'react-native'
import { windowDimensions } from '@/components/window'
import { localStorage } from '@/state/storage/localStorage'

/** Returns the measured height of a page. It is stored, so that the first page doesn't jump at the next launch. */
export function usePageHeight(storageKey: 'actualScreenHeight' | 'forYouPageHeight') {
  const [pageHeight, setPageHeight] = useState(
    () => localStorage.get(storageKey) ?? PixelRatio.roundToNearestPixel(windowDimensions.height),
  )

  function measurePage({ nativeEvent }: LayoutChangeEvent) {
    const { width, height } = nativeEvent.layout
    if (height <= 0) return
    // Don't round the height: Android scrolls by physical pixels, so the difference would add up over many pages.
    setPageHeight(height)
    // Heights in landscape aren't stored, because the app starts in portrait.
    if (height >= width) localStorage.save(storageKey, height)
  }

  return { pageHeight, measurePage }
}
