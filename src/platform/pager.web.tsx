import { type CSSProperties, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { isAssisted } from './assistance.web'
import type { PagerProps } from './pager.types'
import { createPagerProgress } from './pagerProgress'

const view: CSSProperties = {
  position: 'absolute',
  inset: 0,
  overflowX: 'hidden',
  overflowY: 'scroll',
  overscrollBehavior: 'none',
  scrollSnapType: 'y mandatory',
  scrollbarWidth: 'none',
}
const emptyPage: CSSProperties = { height: '100%', scrollSnapAlign: 'start', scrollSnapStop: 'always' }
const filledPage: CSSProperties = { position: 'absolute', left: 0, right: 0, height: '100%', display: 'flex' }

/** The browser's own scroll snapping turns the pages. */
export function Pager({ ref, pageCount, initialPage, pages, ...events }: PagerProps) {
  const scroller = useRef<HTMLDivElement>(null)
  const handlers = useRef(events)
  handlers.current = events
  const [progress] = useState(() => createPagerProgress(initialPage, handlers))
  useEffect(() => progress.stop, [progress])

  function handleScroll() {
    const { scrollTop = 0, clientHeight = 0 } = scroller.current ?? {}
    if (clientHeight > 0) progress.move(scrollTop / clientHeight)
  }

  function scrollTo(page: number) {
    const { current } = scroller
    current?.scrollTo({ top: page * current.clientHeight, behavior: 'instant' })
  }

  // The keyboard goes along: a page out of view is inert, and can't keep the focus.
  const pageInView = useRef<HTMLDivElement>(null)
  const place = pages.find(({ isInView }) => isInView)?.page
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each page that comes into view
  useEffect(() => {
    const focused = document.activeElement
    const isLost = focused === document.body && isAssisted()
    if (!isLost && !scroller.current?.contains(focused)) return
    pageInView.current?.querySelector<HTMLElement>('[tabindex="0"]')?.focus({ preventScroll: true })
  }, [place])

  const endTouch = (event: Event) => progress.touch((event as TouchEvent).touches.length > 0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first page is placed here
  useLayoutEffect(() => scrollTo(initialPage), [])

  useImperativeHandle(ref, () => ({
    jumpTo(page) {
      scrollTo(page)
      handleScroll()
    },
  }))

  return (
    <div
      ref={scroller}
      style={view}
      onScroll={handleScroll}
      onTouchStart={({ target }) => {
        progress.touch(true)
        // What is touched may leave the page under the finger, and the end of the touch is told to it alone.
        for (const end of ['touchend', 'touchcancel']) target.addEventListener(end, endTouch, { once: true })
      }}
    >
      {Array.from({ length: pageCount }, (_, page) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: an empty page is its place
        <div key={page} style={emptyPage} />
      ))}
      {pages.map(({ key, page, isInView, content }) => (
        <div
          key={key}
          ref={isInView ? pageInView : undefined}
          inert={!isInView}
          style={{ ...filledPage, top: `${page * 100}%` }}
        >
          {content}
        </div>
      ))}
    </div>
  )
}
