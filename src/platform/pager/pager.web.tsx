import { type CSSProperties, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { isKeyboardInUse } from '../device/screenReader.web'
import type { PagerProps } from './pager.types'
import { PageScroller } from './pageScroller'
import { turnByKey, turnByWheel } from './turnPages'

const frameStyle: CSSProperties = { position: 'absolute', inset: 0, overflow: 'hidden' }
const scrollerStyle: CSSProperties = {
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
  const element = useRef<HTMLDivElement>(null)
  const [scroller] = useState(() => new PageScroller(initialPage, handlers))
  useLayoutEffect(() => scroller.attach(element.current as HTMLDivElement), [scroller])
  useEffect(() => turnByWheel(scroller, element.current as HTMLDivElement), [scroller])
  useImperativeHandle(ref, () => scroller, [scroller])

  const pageInView = pages.find(({ isInView }) => isInView)?.page
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each page that comes into view
  useEffect(() => focusPageInView(element.current as HTMLDivElement), [pageInView])

  return (
    <div style={frameStyle}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the handlers only turn pages */}
      <div
        ref={element}
        tabIndex={-1}
        style={preventsBackSwipe ? { ...scrollerStyle, touchAction: 'pan-y' } : scrollerStyle}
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
        <div style={{ display: 'contents' }}>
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
function focusPageInView(pages: HTMLElement) {
  const focused = document.activeElement
  if (focused !== document.body && !pages.contains(focused)) return
  // While several pages are turned, none is in view. Then focus the scroller, so that it still receives the keys.
  const element = pages.querySelector<HTMLElement>('[tabindex="0"]:not([inert] *)') ?? pages
  element.focus({ preventScroll: true, focusVisible: isKeyboardInUse() })
}
