import { act, render, renderHook } from '@testing-library/react'
import { Platform } from 'react-native'
import { ModalScreenMark, useModalTurn } from './modalTurn'

it('lets a modal wait on iPhones until the modal screen has gone, and then stay', () => {
  jest.useFakeTimers()
  jest.replaceProperty(Platform, 'OS', 'ios' as 'web')
  const screen = render(<ModalScreenMark />)
  const { result, rerender } = renderHook(useModalTurn, { initialProps: true })
  expect(result.current).toBe(false)

  screen.unmount()
  expect(result.current).toBe(false)
  act(() => jest.advanceTimersByTime(1000))
  expect(result.current).toBe(true)

  render(<ModalScreenMark />)
  expect(result.current).toBe(true)
  rerender(false)
  expect(result.current).toBe(false)
})
