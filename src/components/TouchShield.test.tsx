import { act, fireEvent, render, screen } from '@testing-library/react'
import { View } from 'react-native'
import { TouchShield, tapWatch } from './TouchShield'

const pass = (ms: number) => act(() => void jest.advanceTimersByTime(ms))
const isShielded = () => screen.queryByTestId('touch-shield') !== null

function touch({ moves }: { moves: number }) {
  const target = screen.getByTestId('root')
  const at = (pageY: number) => [{ identifier: 1, target, pageX: 100, pageY }]
  fireEvent.touchStart(target, { touches: at(700), changedTouches: at(700) })
  fireEvent.touchMove(target, { touches: at(700 - moves), changedTouches: at(700 - moves) })
  fireEvent.touchEnd(target, { touches: [], changedTouches: at(700 - moves) })
}

const app = (screenName?: string) => (
  <View testID="root" {...tapWatch}>
    {screenName && <TouchShield key={screenName} />}
  </View>
)

beforeEach(() => {
  jest.useFakeTimers()
  jest.advanceTimersByTime(10_000)
})

test.each([
  { title: 'a tap just before', moves: 2, after: 100, isRaised: true },
  { title: 'a tap that took its time', moves: 2, after: 600, isRaised: false },
  { title: 'a swipe', moves: 80, after: 100, isRaised: false },
])('what comes after $title is shielded: $isRaised', ({ moves, after, isRaised }) => {
  const { rerender } = render(app())
  touch({ moves })
  pass(after)
  rerender(app('new'))
  expect(isShielded()).toBe(isRaised)
  pass(500)
  expect(isShielded()).toBe(false)
})
