import { type CSSProperties, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { isKeyboardInUse } from '../device/screenReader.web'
import type { PagerProps } from './pager.types'
import { createPagerProgress } from './pagerProgress'
import { changeTouch, type TouchPhase } from './touchPhase'
import { createWheelGestures } from './wheelGestures'

const SNAP = 'y mandatory'
/** After a touch has ended, the pages stop sliding within this time. */
const MAX_SLIDE_MS = 1000
const view: CSSProperties = {
  position: 'absolute',
  inset: 0,
  overflowX: 'hidden',
  overflowY: 'scroll',
  overscrollBehavior: 'none',
  scrollSnapType: SNAP,
  scrollbarWidth: 'none',
}
const viewWithoutBackSwipe: CSSProperties = { ...view, touchAction: 'pan-y' }
const emptyPage: CSSProperties = { height: '100%', scrollSnapAlign: 'start', scrollSnapStop: 'always' }
const filledPage: CSSProperties = { position: 'absolute', left: 0, right: 0, height: '100%', display: 'flex' }

/** Turns pages with CSS scroll snapping. */
export function Pager({
  ref,
  pageCount,
  initialPage,
  pages,
  preventsBackSwipe = false,
  ...events
}: PagerProps) {
  const scroller = useRef<HTMLDivElement>(null)
  /** The page to which the wheel scrolls. Undefined while the pages rest, or move for another reason. */
  const wheelTarget = useRef<number>(undefined)
  const handlers = useRef(events)
  handlers.current = {
    ...events,
    onArrive(page, isJump) {
      // Without smooth scrolling, the pages jump to the target, so `onMoving` isn't called.
      if (page === wheelTarget.current) wheelTarget.current = undefined
      events.onArrive(page, isJump)
    },
    onMoving(isMoving) {
      if (!isMoving) wheelTarget.current = undefined
      events.onMoving(isMoving)
    },
  }
  const [progress] = useState(() => createPagerProgress(initialPage, handlers))
  useEffect(() => progress.stop, [progress])

  const height = useRef(0)
  const touchPhase = useRef<TouchPhase>('none')
  const lockTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  function setScrollLocked(isLocked: boolean) {
    clearTimeout(lockTimer.current)
    if (isLocked) lockTimer.current = setTimeout(setScrollLocked, MAX_SLIDE_MS, false)
    if (scroller.current) scroller.current.style.overflowY = isLocked ? 'hidden' : 'scroll'
  }

  function handleScroll() {
    const { scrollTop = 0, clientHeight = 0 } = scroller.current ?? {}
    // Ignore scroll positions that still belong to the height before a resize: they would point to a different page.
    if (clientHeight === 0 || clientHeight !== height.current || touchPhase.current === 'resized') return
    progress.move(scrollTop / clientHeight)
  }

  function scrollTo(page: number) {
    const { current } = scroller
    current?.scrollTo({ top: page * current.clientHeight, behavior: 'instant' })
  }

  // Moves the keyboard focus to the page in view, so that the arrow keys turn the pages.
  const pageInView = useRef<HTMLDivElement>(null)
  const currentPage = pages.find(({ isInView }) => isInView)?.page
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each page that comes into view
  useEffect(() => {
    const focused = document.activeElement
    if (focused !== document.body && !scroller.current?.contains(focused)) return
    const target = pageInView.current?.querySelector<HTMLElement>('[tabindex="0"]')
    target?.focus({ preventScroll: true, focusVisible: isKeyboardInUse() })
  }, [currentPage])

  function handle(event: 'touch' | 'release' | 'resize') {
    const [phase, ...commands] = changeTouch(touchPhase.current, event, progress.isMoving())
    touchPhase.current = phase
    for (const command of commands) {
      if (command === 'show page') showPage()
      else setScrollLocked(command === 'lock')
    }
  }
  function touch(isTouched: boolean) {
    progress.touch(isTouched)
    handle(isTouched ? 'touch' : 'release')
  }
  /** Elements of this pager that were touched. `event.touches` also contains touches outside of the pager. */
  const [touchedElements] = useState(() => new WeakSet<EventTarget>())
  // Keep the same function in all renders, so that `addEventListener` doesn't add it to an element twice.
  const [handleTouchEnd] = useState(() => (event: Event) => {
    const { touches } = event as TouchEvent
    touch([...touches].some(({ target }) => touchedElements.has(target)))
  })

  function showPage() {
    const page = progress.getPage()
    if (scroller.current)
      scroller.current.style.scrollSnapType = touchPhase.current === 'resized' ? 'none' : SNAP
    scrollTo(page)
    progress.move(page)
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: reads only refs
  useLayoutEffect(() => {
    const pages = scroller.current as HTMLDivElement
    function handleResize() {
      if (pages.clientHeight === height.current) return
      height.current = pages.clientHeight
      // Ignore the height 0, which browsers report while the pager is hidden.
      if (height.current === 0) return
      handle('resize')
    }
    handleResize()
    const observer = new ResizeObserver(handleResize)
    observer.observe(pages)
    return () => observer.disconnect()
  }, [])

  // Each wheel gesture turns one page. By default browsers scroll as far as the wheel turns, which isn't far enough to
  // reach the next page in a tall window.
  const lastPage = useRef(0)
  lastPage.current = pageCount - 1
  useEffect(() => {
    const pages = scroller.current as HTMLDivElement
    const isNewGesture = createWheelGestures()
    function handleWheel(event: WheelEvent) {
      const { deltaX, deltaY, ctrlKey, target, timeStamp } = event
      // Let the browser handle sideways gestures, which navigate back, and gestures with the Ctrl key, which zoom.
      if (ctrlKey || Math.abs(deltaX) >= Math.abs(deltaY)) return
      const isNew = isNewGesture({ distancePx: deltaY, timeMs: timeStamp })
      if (canScrollInside(target as Element, pages, deltaY)) return
      event.preventDefault()
      if (!isNew) return
      const next = (wheelTarget.current ?? progress.getPage()) + Math.sign(deltaY)
      const page = Math.min(Math.max(next, 0), lastPage.current)
      // At the first and last page nothing moves, so `onMoving` would never reset `wheelTarget`.
      if (page === progress.getPage() && !progress.isMoving()) return
      wheelTarget.current = page
      pages.scrollTo({ top: page * pages.clientHeight, behavior: 'smooth' })
    }
    pages.addEventListener('wheel', handleWheel, { passive: false })
    return () => pages.removeEventListener('wheel', handleWheel)
  }, [progress])

  useImperativeHandle(ref, () => ({
    jumpTo(page) {
      scrollTo(page)
      progress.move(page, true)
    },
  }))

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the handlers only observe scrolling
    <div
      ref={scroller}
      style={preventsBackSwipe ? viewWithoutBackSwipe : view}
      onScroll={handleScroll}
      onWheel={events.onSwipeAttempt}
      onKeyDown={events.onSwipeAttempt}
      onTouchStart={({ target }) => {
        touch(true)
        events.onSwipeAttempt?.()
        // Browsers send the end of a touch only to the element where it began, even if React has since removed that
        // element.
        for (const type of ['touchend', 'touchcancel']) target.addEventListener(type, handleTouchEnd)
        touchedElements.add(target)
      }}
    >
      {Array.from({ length: pageCount }, (_, page) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: empty pages differ only in their position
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

/** Whether a scrollable element of a page, such as a long summary, can scroll further in this direction. */
function canScrollInside(target: Element, pages: Element, direction: number) {
  for (let element: Element | null = target; element && element !== pages; element = element.parentElement) {
    const { scrollTop, scrollHeight, clientHeight } = element
    const remaining = direction > 0 ? scrollHeight - clientHeight - scrollTop : scrollTop
    if (remaining >= 1 && /auto|scroll/.test(getComputedStyle(element).overflowY)) return true
  }
  return false
}
