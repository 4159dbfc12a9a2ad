import { act, fireEvent, render, screen } from '@testing-library/react'
import { View } from 'react-native'
import { TouchShield, tapTracker } from './TouchShield'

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
  <View testID="root" {...tapTracker}>
    {screenName && <TouchShield key={screenName} />}
  </View>
)

beforeEach(() => {
  jest.useFakeTimers()
  jest.advanceTimersByTime(10_000)
})

test.each([
  { title: 'right after a tap', moves: 2, after: 100, isShieldExpected: true },
  { title: 'some time after a tap', moves: 2, after: 600, isShieldExpected: false },
  { title: 'right after a swipe', moves: 80, after: 100, isShieldExpected: false },
])(
  'blocks touches of a screen that opens $title: $isShieldExpected',
  ({ moves, after, isShieldExpected }) => {
    const { rerender } = render(app())
    touch({ moves })
    pass(after)
    rerender(app('new'))
    expect(isShielded()).toBe(isShieldExpected)
    pass(500)
    expect(isShielded()).toBe(false)
  },
)
