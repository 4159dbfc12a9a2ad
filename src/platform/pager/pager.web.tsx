import { type CSSProperties, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { isKeyboardInUse } from '../device/screenReader.web'
import type { PagerProps } from './pager.types'
import { PageScroller } from './pageScroller'
import { turnByKey, turnByWheel } from './turnPages'

const frameStyle: CSSProperties = { position: 'absolute', inset: 0, overflow: 'hidden' }
const viewportStyle: CSSProperties = {
  position: 'relative',
  overflowX: 'hidden',
  overflowY: 'scroll',
  overscrollBehavior: 'none',
  scrollSnapType: 'y mandatory',
  scrollbarWidth: 'none',
  outline: 'none',
}
const stopStyle: CSSProperties = { height: '100%', scrollSnapAlign: 'start', scrollSnapStop: 'always' }
const pageStyle: CSSProperties = { position: 'absolute', left: 0, right: 0, height: '100%', display: 'flex' }

/** Turns pages with CSS scroll snapping. */
export function Pager({
  ref,
  pageCount,
  initialPage,
  pages,
  preventsBackSwipe = false,
  onSwipeAttempt,
  ...events
}: PagerProps) {
  const handlers = useRef(events)
  useLayoutEffect(() => {
    handlers.current = events
  })
  const frame = useRef<HTMLDivElement>(null)
  const viewport = useRef<HTMLDivElement>(null)
  const stops = useRef<HTMLDivElement>(null)
  const [scroller] = useState(() => new PageScroller(initialPage, handlers))
  useLayoutEffect(
    () =>
      scroller.attach({
        frame: frame.current as HTMLDivElement,
        viewport: viewport.current as HTMLDivElement,
        stops: stops.current as HTMLDivElement,
      }),
    [scroller],
  )
  useEffect(() => turnByWheel(scroller, viewport.current as HTMLDivElement), [scroller])
  useImperativeHandle(ref, () => scroller, [scroller])

  const pageInView = pages.find(({ isInView }) => isInView)?.page
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each page that comes into view
  useEffect(() => focusPageInView(viewport.current as HTMLDivElement), [pageInView])

  return (
    <div ref={frame} style={frameStyle}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the handlers only turn pages */}
      <div
        ref={viewport}
        tabIndex={-1}
        style={preventsBackSwipe ? { ...viewportStyle, touchAction: 'pan-y' } : viewportStyle}
        onScroll={() => scroller.handleScroll()}
        onScrollEnd={() => scroller.handleScrollEnd()}
        onWheel={onSwipeAttempt}
        onKeyDown={(event) => {
          onSwipeAttempt?.()
          turnByKey(scroller, event)
        }}
        onTouchStart={({ target }) => {
          scroller.handleTouch(target)
          onSwipeAttempt?.()
        }}
      >
        {/* Empty elements at which the browser can stop scrolling. */}
        <div ref={stops} style={{ display: 'contents' }}>
          {Array.from({ length: pageCount }, (_, page) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the elements differ only in their position
            <div key={page} style={stopStyle} />
          ))}
        </div>
        {pages.map(({ key, page, isInView, content }) => (
          <div key={key} inert={!isInView} style={{ ...pageStyle, top: `${page * 100}%` }}>
            {content}
          </div>
        ))}
      </div>
    </div>
  )
}

/** Moves the keyboard focus to the page in view, so that the arrow keys turn the pages. */
function focusPageInView(viewport: HTMLElement) {
  const focused = document.activeElement
  if (focused !== document.body && !viewport.contains(focused)) return
  // While several pages are turned, none is in view. Then focus the viewport, so that it still receives the keys.
  const element = viewport.querySelector<HTMLElement>('[tabindex="0"]:not([inert] *)') ?? viewport
  element.focus({ preventScroll: true, focusVisible: isKeyboardInUse() })
}
