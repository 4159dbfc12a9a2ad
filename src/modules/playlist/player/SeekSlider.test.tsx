import { render } from '@testing-library/react'
import type { ComposedGesture, PanGesture } from 'react-native-gesture-handler'
import type { Playback } from '@/modules/reel'
import { SeekSlider, THUMB } from './SeekSlider'

let mockTouch: ComposedGesture
jest.mock('react-native-gesture-handler', () => ({
  ...jest.requireActual('react-native-gesture-handler'),
  GestureDetector: ({ gesture }: { gesture: ComposedGesture }) => {
    mockTouch = gesture
    return null
  },
}))

test.each([
  { end: 'released', isComplete: true, seeksTo: 0 },
  { end: 'cancelled', isComplete: false, seeksTo: 0.25 },
])('seeks to $seeksTo if a drag to the start is $end', ({ isComplete, seeksTo }) => {
  const playback = {
    get: () => ({ positionMillis: 15_000, durationMillis: 60_000 }),
    subscribe: () => () => {},
  }
  const onComplete = jest.fn()
  render(
    <SeekSlider
      playback={playback as unknown as Playback}
      isVisible
      isMovieMode={false}
      onStart={() => {}}
      onComplete={onComplete}
    />,
  )
  const drag = mockTouch.toGestureArray().find((gesture): gesture is PanGesture => 'activeOffsetX' in gesture)
  const event = { x: THUMB / 2 } as Parameters<NonNullable<PanGesture['handlers']['onEnd']>>[0]
  drag?.handlers.onStart?.(event)
  drag?.handlers.onEnd?.(event, isComplete)
  expect(onComplete).toHaveBeenCalledWith(seeksTo)
})
