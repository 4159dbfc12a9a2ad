import { act, renderHook } from '@testing-library/react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useFontsAndSpacingTest } from './useFontsAndSpacingTest'

jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: jest.fn() }))

it('waits up to three seconds for the flag service, and then ignores its response', () => {
  jest.useFakeTimers()
  const setReady = (isReady: boolean) =>
    jest.mocked(useSafeABTest).mockReturnValue({ isReady, isVariant: isReady } as never)
  setReady(false)
  const { result, rerender } = renderHook(useFontsAndSpacingTest, {
    initialProps: { hasContent: false, isStored: false },
  })
  const pass = (ms: number) => act(() => void jest.advanceTimersByTime(ms))

  pass(10_000)
  expect(result.current.isSettled).toBe(false)
  rerender({ hasContent: true, isStored: false })
  pass(2999)
  expect(result.current.isSettled).toBe(false)
  pass(1)
  expect(result.current).toEqual({ isSettled: true, isVariant: false })
  setReady(true)
  rerender({ hasContent: true, isStored: false })
  expect(result.current).toEqual({ isSettled: true, isVariant: false })
})

it('shows stored content immediately, even without flags', () => {
  jest.mocked(useSafeABTest).mockReturnValue({ isReady: false, isVariant: false } as never)
  const { result } = renderHook(useFontsAndSpacingTest, {
    initialProps: { hasContent: true, isStored: true },
  })
  expect(result.current).toEqual({ isSettled: true, isVariant: false })
})
