import { act, renderHook } from '@testing-library/react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useFontsAndSpacingTest } from './useFontsAndSpacingTest'

jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: jest.fn() }))

it('waits three seconds for the flag service, and from then on goes without it', () => {
  jest.useFakeTimers()
  const answerOf = (isReady: boolean) =>
    jest.mocked(useSafeABTest).mockReturnValue({ isReady, isVariant: isReady } as never)
  answerOf(false)
  const { result, rerender } = renderHook(useFontsAndSpacingTest, {
    initialProps: { hasContent: false, isKept: false },
  })
  const pass = (time: number) => act(() => void jest.advanceTimersByTime(time))

  pass(10_000)
  expect(result.current.isSettled).toBe(false)
  rerender({ hasContent: true, isKept: false })
  pass(2999)
  expect(result.current.isSettled).toBe(false)
  pass(1)
  expect(result.current).toEqual({ isSettled: true, isVariant: false })
  answerOf(true)
  rerender({ hasContent: true, isKept: false })
  expect(result.current).toEqual({ isSettled: true, isVariant: false })
})

it('draws what an earlier run has kept at once, also without flags', () => {
  jest.mocked(useSafeABTest).mockReturnValue({ isReady: false, isVariant: false } as never)
  const { result } = renderHook(useFontsAndSpacingTest, { initialProps: { hasContent: true, isKept: true } })
  expect(result.current).toEqual({ isSettled: true, isVariant: false })
})
