import { act, render, renderHook } from '@testing-library/react'
import { Platform } from 'react-native'
import { ModalScreenMark, useAppModal } from './modals'

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms))

beforeEach(() => {
  jest.useFakeTimers()
  jest.replaceProperty(Platform, 'OS', 'ios' as 'web')
})

it('closes a modal for modal screens on iOS, and reopens it after them', () => {
  const screen = render(<ModalScreenMark />)
  const { result, unmount } = renderHook(useAppModal, { initialProps: true })
  expect(result.current).toBe(false)
  screen.unmount()
  expect(result.current).toBe(false)
  pass(1000)
  expect(result.current).toBe(true)

  const next = render(<ModalScreenMark />)
  expect(result.current).toBe(false)
  next.unmount()
  pass(1000)
  expect(result.current).toBe(true)
  unmount()
  pass(1000)
})

it('opens one modal after another on iOS', () => {
  const first = renderHook(useAppModal, { initialProps: true })
  const second = renderHook(useAppModal, { initialProps: true })
  expect([first.result.current, second.result.current]).toEqual([true, false])
  first.rerender(false)
  expect([first.result.current, second.result.current]).toEqual([false, false])
  // Request the first modal again while it slides out. It has to wait until the second one has closed.
  first.rerender(true)
  pass(1000)
  expect([first.result.current, second.result.current]).toEqual([false, true])
})
