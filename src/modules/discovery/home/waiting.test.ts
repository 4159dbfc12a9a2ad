import { act, renderHook } from '@testing-library/react'
import { createElement, type PropsWithChildren } from 'react'
import { Provider } from 'react-redux'
import type { DiscoveryShelvesResponse } from '@/contract/records/series'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { shelvesQuery } from '../shelvesQuery'
import { useFontsAndSpacingTest } from './useFontsAndSpacingTest'
import { useProgressTakeover } from './useProgressTakeover'

jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: jest.fn() }))

const wrapper = ({ children }: PropsWithChildren) => createElement(Provider, { store, children })

it('takes each answer’s progress over once, but none older than what was watched', () => {
  const answer = { seriesInProgress: {} } as DiscoveryShelvesResponse
  const watched = () => store.getState().seriesProgress[7] !== undefined
  const watch = () => act(() => void store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: true })))
  window.fetch = () => new Promise(() => {})
  const ask = () => void shelvesQuery({ userId: 'u1', language: 'en' }).queryFn()
  const now = Date.now()

  watch()
  ask()
  const { rerender } = renderHook(useProgressTakeover, {
    wrapper,
    initialProps: { answer, answeredAt: now - 3_600_000, source: undefined as string | undefined },
  })
  expect(watched()).toBe(true)

  rerender({ answer, answeredAt: now, source: undefined })
  expect(watched()).toBe(false)

  // The next answer is on its way while the viewer watches.
  watch()
  rerender({ answer, answeredAt: now + 1, source: undefined })
  expect(watched()).toBe(true)

  ask()
  rerender({ answer: { ...answer }, answeredAt: now + 1, source: undefined })
  expect(watched()).toBe(true)

  rerender({ answer, answeredAt: now + 2, source: 'onboarding-flow' })
  expect(watched()).toBe(true)
  // The answer doesn't come back when the source is gone.
  rerender({ answer, answeredAt: now + 2, source: undefined })
  expect(watched()).toBe(true)
})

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
