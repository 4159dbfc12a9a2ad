import {
  type CSSProperties,
  type KeyboardEvent,
  type UIEvent,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { isKeyboardInUse } from '../device/screenReader.web'
import type { PagerProps } from './pager.types'
import { createPagerProgress } from './pagerProgress'
import { createWheelGestures } from './wheelGestures'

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

const keyDirections: Record<string, number> = { ArrowDown: 1, PageDown: 1, ArrowUp: -1, PageUp: -1 }

/** Turns pages with CSS scroll snapping. */
export function Pager({
  ref,
  pageCount,
  initialPage,
  pages,
  preventsBackSwipe = false,
  ...events
}: PagerProps) {
  const frame = useRef<HTMLDivElement>(null)
  const scroller = useRef<HTMLDivElement>(null)
  /** Contains an empty element for each page, at which the browser can stop scrolling. */
  const stops = useRef<HTMLDivElement>(null)
  /** The page in view, or the one to which the wheel or a key turns. */
  const targetPage = useRef(initialPage)
  const handlers = useRef(events)
  handlers.current = {
    ...events,
    onMoving(isMoving) {
      if (!isMoving) {
        targetPage.current = progress.getNearest()
        limitSwipe(false)
        fitPages()
      }
      events.onMoving(isMoving)
    },
  }
  const [progress] = useState(() => createPagerProgress(initialPage, handlers))
  useEffect(() => progress.stop, [progress])

  /**
   * Lets a swipe reach only the next and the previous page. `scrollSnapStop` isn't enough: Chromium ignores it if the
   * finger moves fast over most of the screen, and would turn two pages.
   */
  function limitSwipe(isLimited: boolean) {
    const elements = [...(stops.current?.children ?? [])] as HTMLElement[]
    for (const [page, { style }] of elements.entries())
      style.scrollSnapAlign = isLimited && Math.abs(page - targetPage.current) > 1 ? 'none' : 'start'
  }

  function scrollTo(page: number, behavior: ScrollBehavior) {
    targetPage.current = page
    limitSwipe(false)
    scroller.current?.scrollTo({ top: page * scroller.current.clientHeight, behavior })
  }

  /** Turns one page further, even if the last turn hasn't ended yet. */
  const turnPage = (direction: number) =>
    scrollTo(Math.min(Math.max(targetPage.current + direction, 0), pageCount - 1), 'smooth')

  function handleScroll({ currentTarget: { scrollTop, clientHeight } }: UIEvent) {
    if (clientHeight > 0) progress.move(scrollTop / clientHeight)
  }

  /**
   * Gives the pages the height of the pager. On the way to another page, they keep their old height until they rest.
   * Otherwise the browser would scroll on to a position that now belongs to a different page.
   */
  function fitPages() {
    const { clientHeight = 0 } = frame.current ?? {}
    if (!scroller.current || clientHeight === scroller.current.clientHeight) return
    // The height is 0 while the pager is hidden.
    if (clientHeight === 0 || !progress.isAtPage(targetPage.current)) return
    // `clientHeight` is rounded. With `height: 100%`, each page could be a fraction higher. This would add up, and later
    // pages would never count as arrived.
    scroller.current.style.height = `${clientHeight}px`
    scrollTo(progress.getNearest(), 'instant')
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: reads only refs
  useLayoutEffect(() => {
    fitPages()
    const observer = new ResizeObserver(fitPages)
    observer.observe(frame.current as HTMLDivElement)
    return () => observer.disconnect()
  }, [])

  // Moves the keyboard focus to the page in view, so that the arrow keys turn the pages.
  const pageInView = useRef<HTMLDivElement>(null)
  const currentPage = pages.find(({ isInView }) => isInView)?.page
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each page that comes into view
  useEffect(() => {
    const focused = document.activeElement
    if (focused !== document.body && !scroller.current?.contains(focused)) return
    // While several pages are turned, none is in view. Then focus the scroller, so that it still receives the keys.
    const element = pageInView.current?.querySelector<HTMLElement>('[tabindex="0"]') ?? scroller.current
    element?.focus({ preventScroll: true, focusVisible: isKeyboardInUse() })
  }, [currentPage])

  // Each wheel gesture and key press turns one page. By default browsers scroll as far as the wheel turns, which isn't
  // far enough to reach the next page in a tall window, and ignore keys that are pressed while the pages scroll.
  const [isNewGesture] = useState(createWheelGestures)
  const handleWheel = useEffectEvent((event: WheelEvent) => {
    const { deltaX, deltaY, ctrlKey, timeStamp } = event
    // Let the browser handle sideways gestures, which navigate back, and gestures with the Ctrl key, which zoom.
    if (ctrlKey || Math.abs(deltaX) >= Math.abs(deltaY)) return
    const isNew = isNewGesture({ distancePx: deltaY, timeMs: timeStamp })
    if (scrollsElsewhere(event, deltaY)) return
    event.preventDefault()
    if (isNew) turnPage(Math.sign(deltaY))
  })
  useEffect(() => {
    const pages = scroller.current as HTMLDivElement
    // React's `onWheel` can't prevent the default.
    pages.addEventListener('wheel', handleWheel, { passive: false })
    return () => pages.removeEventListener('wheel', handleWheel)
  }, [])
  function handleKey(event: KeyboardEvent) {
    events.onSwipeAttempt?.()
    const direction = keyDirections[event.key]
    if (!direction || event.defaultPrevented || scrollsElsewhere(event, direction)) return
    event.preventDefault()
    // A key that is held down turns the next page when the last one has arrived.
    if (!event.repeat || progress.isAtPage(targetPage.current)) turnPage(direction)
  }

  useImperativeHandle(ref, () => ({
    jumpTo(page) {
      scrollTo(page, 'instant')
      progress.move(page, true)
    },
  }))

  return (
    <div ref={frame} style={frameStyle}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the handlers only turn pages */}
      <div
        ref={scroller}
        tabIndex={-1}
        style={preventsBackSwipe ? { ...scrollerStyle, touchAction: 'pan-y' } : scrollerStyle}
        onScroll={handleScroll}
        onScrollEnd={() => {
          // If the pager is resized or jumps while the pages move, Firefox can stop between two pages.
          if (!progress.isTouched() && !progress.isAtPage()) scrollTo(progress.getNearest(), 'smooth')
        }}
        onWheel={events.onSwipeAttempt}
        onKeyDown={handleKey}
        onTouchStart={({ target }) => {
          // A touch can stop the pages before they reach the target.
          targetPage.current = progress.getNearest()
          limitSwipe(true)
          progress.touch()
          events.onSwipeAttempt?.()
          // Browsers send the end of a touch only to the element where it began, even if React has since removed it.
          for (const type of ['touchend', 'touchcancel']) target.addEventListener(type, progress.release)
        }}
      >
        <div ref={stops} style={{ display: 'contents' }}>
          {Array.from({ length: pageCount }, (_, page) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the elements differ only in their position
            <div key={page} style={stopStyle} />
          ))}
        </div>
        {pages.map(({ key, page, isInView, content }) => (
          <div
            key={key}
            ref={isInView ? pageInView : undefined}
            inert={!isInView}
            style={{ ...pageStyle, top: `${page * 100}%` }}
          >
            {content}
          </div>
        ))}
      </div>
    </div>
  )
}

/** Whether an event belongs to a modal, or to a part of a page that can scroll further, such as a long summary. */
function scrollsElsewhere({ target, currentTarget }: Partial<Event>, direction: number) {
  for (let element = target as Element | null; element !== currentTarget; element = element.parentElement) {
    if (!element) return true
    const { scrollTop, scrollHeight, clientHeight } = element
    const remaining = direction > 0 ? scrollHeight - clientHeight - scrollTop : scrollTop
    if (remaining >= 1 && /auto|scroll/.test(getComputedStyle(element).overflowY)) return true
  }
  return false
}
