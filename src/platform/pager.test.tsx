import { act, render } from '@testing-library/react'
import { createRef, useEffect, useImperativeHandle } from 'react'
import type { ScrollViewProps } from 'react-native'
import type { PagerHandle, PagerProps } from './pager.types'

type ScrollerProps = ScrollViewProps & { ref: React.Ref<{ scrollTo(to: { y: number }): void }> }
const native = { offset: 0, props: {} as ScrollerProps }

/** As phones do it: a changed first offset scrolls there, whatever was shown. */
function MockScroller(props: ScrollerProps) {
  const { ref, contentOffset, onScroll } = props
  native.props = props
  const scrollTo = ({ y }: { y: number }) => {
    native.offset = y
    onScroll?.({ nativeEvent: { contentOffset: { x: 0, y } } } as Parameters<typeof onScroll>[0])
  }
  useImperativeHandle(ref, () => ({ scrollTo }))
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another offset scrolls
  useEffect(() => scrollTo(contentOffset as { y: number }), [contentOffset])
  return null
}
jest.mock('react-native-web/dist/exports/ScrollView', () => ({ __esModule: true, default: MockScroller }))

// The phones' twin; without its ending the tests would get the browser's.
const { Pager }: { Pager: (props: PagerProps) => React.ReactNode } = jest.requireActual('./pager.tsx')

it('stays on its page when its height changes', () => {
  const ref = createRef<PagerHandle>()
  const pager = (pageHeight: number) => (
    <Pager
      {...{ ref, pageHeight, pageCount: 9, initialPage: 3, pages: [] }}
      onMoving={() => {}}
      onApproach={() => {}}
      onArrive={() => {}}
    />
  )
  const { rerender } = render(pager(800))
  expect(native.offset).toBe(3 * 800)
  act(() => ref.current?.jumpTo(5))

  rerender(pager(400))
  act(() => native.props.onContentSizeChange?.(0, 9 * 400))
  expect(native.offset).toBe(5 * 400)
})
