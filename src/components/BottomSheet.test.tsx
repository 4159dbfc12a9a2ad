import { act, fireEvent, render, screen } from '@testing-library/react'
import { Gesture, type GestureUpdateEvent, type PanGesture } from 'react-native-gesture-handler'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { BottomSheet, type BottomSheetProps } from './BottomSheet'
import { Text } from './Text'

const noInsets = { top: 0, bottom: 0, left: 0, right: 0 }
const calls: string[] = []

function Sheet(props: BottomSheetProps) {
  return (
    <SafeAreaInsetsContext value={noInsets}>
      <BottomSheet afterClose={() => void calls.push('afterClose')} {...props}>
        <Text>Content</Text>
      </BottomSheet>
    </SafeAreaInsetsContext>
  )
}

const isOpen = () => screen.queryByText('Content') !== null
const wait = (ms = 500) => act(() => void jest.advanceTimersByTime(ms))
const pressClose = () => fireEvent.click(screen.getByRole('button', { name: 'Dismiss' }))

let gesture: PanGesture
const createPan = Gesture.Pan

beforeEach(() => {
  jest.spyOn(Gesture, 'Pan').mockImplementation(() => {
    gesture = createPan()
    return gesture
  })
  jest.useFakeTimers()
  calls.length = 0
})

/** Drags the panel down. Returns a function that releases it. */
function drag(shift: number) {
  const { onChange, onEnd } = gesture.handlers
  act(() => onChange?.({ changeY: shift } as GestureUpdateEvent & { changeY: number }))
  return () => act(() => onEnd?.({} as never, true))
}

test('closes only once after several close requests', () => {
  const { rerender } = render(<Sheet />)
  pressClose()
  pressClose()
  rerender(<Sheet hidden />)
  fireEvent.keyDown(document, { key: 'Escape' })
  wait()
  expect(isOpen()).toBe(false)
  expect(calls).toEqual(['afterClose'])
})

test('calls `afterClose` once for each opening', () => {
  const { rerender } = render(<Sheet hidden />)
  expect(isOpen()).toBe(false)
  for (const hidden of [false, true, false, true]) {
    rerender(<Sheet hidden={hidden} />)
    wait()
    expect(isOpen()).toBe(!hidden)
  }
  expect(calls).toEqual(['afterClose', 'afterClose'])
})

test('stays open if it is opened again while it slides out', () => {
  const { rerender } = render(<Sheet />)
  rerender(<Sheet hidden />)
  rerender(<Sheet />)
  wait()
  expect(isOpen()).toBe(true)
  expect(calls).toEqual(['afterClose'])
})

test('stays open while `beforeClose` returns true', () => {
  let isTyping = true
  const beforeClose = () => isTyping
  const { rerender } = render(<Sheet beforeClose={beforeClose} />)
  pressClose()
  rerender(<Sheet beforeClose={beforeClose} hidden />)
  wait()
  expect(isOpen()).toBe(true)
  isTyping = false
  pressClose()
  wait()
  expect(isOpen()).toBe(false)
  expect(calls).toEqual(['afterClose'])
})

test('does not call `afterClose` when it is unmounted', () => {
  const { unmount } = render(<Sheet />)
  unmount()
  wait()
  expect(calls).toEqual([])
})

test.each([
  { shift: 40, closes: false },
  { shift: 60, closes: true },
])('closes without calling `beforeClose` after a drag by $shift: $closes', ({ shift, closes }) => {
  render(<Sheet beforeClose={() => true} />)
  drag(shift)()
  wait()
  expect(isOpen()).toBe(!closes)
  expect(calls).toEqual(closes ? ['afterClose'] : [])
})

test('closes at the end of a drag if `hidden` became true during the drag', () => {
  const { rerender } = render(<Sheet />)
  const release = drag(40)
  rerender(<Sheet hidden />)
  wait()
  expect(isOpen()).toBe(true)
  release()
  wait()
  expect(isOpen()).toBe(false)
})
