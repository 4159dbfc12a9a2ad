import { useState } from 'react'
import { type LayoutChangeEvent, PixelRatio } from 'react-native'
import { windowDimensions } from '@/components/window'
import { localStorage } from '@/state/storage/localStorage'

/**
 * Height of a page as it is measured: Android pages by real pixels, and a rounded height would add up over many
 * episodes. The last one is kept, so that the first page doesn't jump next time.
 */
export function usePageHeight(keptAs: 'actualScreenHeight' | 'forYouPageHeight') {
  const [pageHeight, setPageHeight] = useState(
    () => localStorage.get(keptAs) ?? PixelRatio.roundToNearestPixel(windowDimensions.height),
  )

  function measurePage({ nativeEvent }: LayoutChangeEvent) {
    const { width, height } = nativeEvent.layout
    if (height <= 0) return
    setPageHeight(height)
    // Measured on its side, the screen would place the first upright page wrongly.
    if (height >= width) localStorage.save(keptAs, height)
  }

  return { pageHeight, measurePage }
}
