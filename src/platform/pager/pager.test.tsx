import { act, fireEvent, render } from '@testing-library/react'
import { createRef, useEffect, useImperativeHandle } from 'react'
import type {
  GestureResponderEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollViewProps,
} from 'react-native'
import { Pager as BrowserPager } from './pager'
import type { PagerHandle, PagerProps } from './pager.types'

type ScrollerProps = ScrollViewProps & { ref: React.Ref<{ scrollTo(to: { y: number }): void }> }
const native = { offset: 0, props: {} as ScrollerProps }

function scrollTo(y: number) {
  native.offset = y
  const event = { nativeEvent: { contentOffset: { x: 0, y } } }
  native.props.onScroll?.(event as NativeSyntheticEvent<NativeScrollEvent>)
}

/** Scrolls to `contentOffset` whenever that changes, as phones do. */
function MockScroller(props: ScrollerProps) {
  const { ref, contentOffset } = props
  native.props = props
  useImperativeHandle(ref, () => ({ scrollTo: ({ y }) => scrollTo(y) }))
  useEffect(() => scrollTo((contentOffset as { y: number }).y), [contentOffset])
  return null
}
jest.mock('react-native-web/dist/exports/ScrollView', () => ({ __esModule: true, default: MockScroller }))

// By default, tests import the `.web` files. Only the full file name loads the version for phones.
const { Pager }: { Pager: (props: PagerProps) => React.ReactNode } = jest.requireActual('./pager.tsx')

it('keeps the page in view when the height changes', () => {
  const ref = createRef<PagerHandle>()
  const onArrive = jest.fn()
  const pager = (pageHeight: number) => (
    <Pager
      {...{ ref, pageHeight, pageCount: 9, initialPage: 3, pages: [] }}
      onMoving={() => {}}
      onApproach={() => {}}
      onArrive={onArrive}
    />
  )
  const { rerender } = render(pager(800))
  expect(native.offset).toBe(3 * 800)
  act(() => ref.current?.jumpTo(5))

  onArrive.mockClear()

  rerender(pager(400))
  // The pages are now half as high, so the old scroll position belongs to a later page.
  act(() => scrollTo(8 * 400))
  act(() => native.props.onContentSizeChange?.(0, 9 * 400))
  expect(native.offset).toBe(5 * 400)
  expect(onArrive).not.toHaveBeenCalled()

  act(() => native.props.onTouchStart?.({} as GestureResponderEvent))
  act(() => scrollTo(5.3 * 400))
  // More pages don't interrupt the swipe.
  act(() => native.props.onContentSizeChange?.(0, 12 * 400))
  expect(native.offset).toBe(5.3 * 400)
  act(() => scrollTo(6 * 400))
  expect(onArrive).toHaveBeenCalledWith(6, false)
})

it('does not call its handlers in a browser when a touch ends after it was unmounted', () => {
  jest.useFakeTimers()
  Object.assign(window, { ResizeObserver: jest.fn(() => ({ observe() {}, disconnect() {} })) })
  const onMoving = jest.fn()
  const { getByText, unmount } = render(
    <BrowserPager
      {...{ pageHeight: 800, pageCount: 1, initialPage: 0, onMoving }}
      pages={[{ key: '0', page: 0, isInView: true, content: 'Episode 1' }]}
      onApproach={() => {}}
      onArrive={() => {}}
    />,
  )
  const page = getByText('Episode 1')
  fireEvent.touchStart(page)
  unmount()
  fireEvent.touchEnd(page)
  jest.runAllTimers()
  expect(onMoving.mock.calls).toEqual([[true]])
})
