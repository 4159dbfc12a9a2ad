import { act, renderHook } from '@testing-library/react'
import type { LayoutChangeEvent } from 'react-native'
import { localStorage } from '@/state/storage/localStorage'
import { usePageHeight } from './usePageHeight'

test('stores the height only in portrait', () => {
  const { result } = renderHook(() => usePageHeight('actualScreenHeight'))
  const measure = (width: number, height: number) =>
    act(() => result.current.measurePage({ nativeEvent: { layout: { width, height } } } as LayoutChangeEvent))

  measure(390, 844.4)
  measure(844, 390)
  measure(844, 0)
  expect(result.current.pageHeight).toBe(390)
  expect(localStorage.get('actualScreenHeight')).toBe(844.4)
})
