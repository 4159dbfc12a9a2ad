import { type CSSProperties, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { isKeyboardInUse } from '../device/screenReader.web'
import type { PagerProps } from './pager.types'
import { createPagerProgress } from './pagerProgress'
import { createWheelPushes } from './wheelPushes'

const SNAP = 'y mandatory'
/** In ms, from the end of the touch. */
const LONGEST_SLIDE = 1000
const view: CSSProperties = {
  position: 'absolute',
  inset: 0,
  overflowX: 'hidden',
  overflowY: 'scroll',
  overscrollBehavior: 'none',
  scrollSnapType: SNAP,
  scrollbarWidth: 'none',
}
const wideView: CSSProperties = { ...view, touchAction: 'pan-y' }
const emptyPage: CSSProperties = { height: '100%', scrollSnapAlign: 'start', scrollSnapStop: 'always' }
const filledPage: CSSProperties = { position: 'absolute', left: 0, right: 0, height: '100%', display: 'flex' }

/** The browser's own scroll snapping turns the pages. */
export function Pager({
  ref,
  pageCount,
  initialPage,
  pages,
  keepsSidewaysDrags = false,
  ...events
}: PagerProps) {
  const scroller = useRef<HTMLDivElement>(null)
  const handlers = useRef(events)
  handlers.current = events
  const [progress] = useState(() => createPagerProgress(initialPage, handlers))
  useEffect(() => progress.stop, [progress])

  const height = useRef(0)
  const isTouched = useRef(false)
  /** The window has turned under a finger: the browser would snap to what lies where the page was. */
  const isTurned = useRef(false)

  const slide = useRef<ReturnType<typeof setTimeout>>(undefined)
  /** The window has turned while pages slid: the browser would go on to where the next one lay. */
  function setSliding(isSliding: boolean) {
    clearTimeout(slide.current)
    if (isSliding) slide.current = setTimeout(setSliding, LONGEST_SLIDE, false)
    if (scroller.current) scroller.current.style.overflowY = isSliding ? 'hidden' : 'scroll'
  }

  function handleScroll() {
    const { scrollTop = 0, clientHeight = 0 } = scroller.current ?? {}
    // In a window that turns it tells of a page where nobody went.
    if (clientHeight === 0 || clientHeight !== height.current || isTurned.current) return
    progress.move(scrollTop / clientHeight)
  }

  function scrollTo(page: number) {
    const { current } = scroller
    current?.scrollTo({ top: page * current.clientHeight, behavior: 'instant' })
  }

  // The keyboard goes along: a page out of view is inert, and can't keep the focus. Where nothing else has it, the arrows
  // turn the pages from the start; nobody who goes without the keyboard sees a frame around the clip for that.
  const pageInView = useRef<HTMLDivElement>(null)
  const place = pages.find(({ isInView }) => isInView)?.page
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each page that comes into view
  useEffect(() => {
    const focused = document.activeElement
    if (focused !== document.body && !scroller.current?.contains(focused)) return
    const target = pageInView.current?.querySelector<HTMLElement>('[tabindex="0"]')
    target?.focus({ preventScroll: true, focusVisible: isKeyboardInUse() })
  }, [place])

  function touch(isNowTouched: boolean) {
    isTouched.current = isNowTouched
    if (isNowTouched) setSliding(false)
    progress.touch(isNowTouched)
    if (isNowTouched || !isTurned.current) return
    isTurned.current = false
    // The browser would throw the pages on from there, however little the finger moved when it was lifted.
    setSliding(true)
    showPage()
  }
  /** What the fingers on the pages lie on; others may lie elsewhere. */
  const [touched] = useState(() => new WeakSet<EventTarget>())
  // Always the same one: what two fingers lie on tells it of each, and once.
  const [endTouch] = useState(() => (event: Event) => {
    const { touches } = event as TouchEvent
    touch([...touches].some(({ target }) => touched.has(target)))
  })

  function showPage() {
    const page = progress.getPage()
    if (scroller.current) scroller.current.style.scrollSnapType = isTurned.current ? 'none' : SNAP
    scrollTo(page)
    progress.move(page)
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads nothing that changes
  useLayoutEffect(() => {
    const pages = scroller.current as HTMLDivElement
    function follow() {
      if (pages.clientHeight === height.current) return
      height.current = pages.clientHeight
      // Under another screen there are no places.
      if (height.current === 0) return
      isTurned.current = isTouched.current
      if (progress.isMoving() && !isTouched.current) setSliding(true)
      showPage()
    }
    follow()
    const observer = new ResizeObserver(follow)
    observer.observe(pages)
    return () => observer.disconnect()
  }, [])

  // The browser would go as far as the wheel, and spring back in a high window.
  const lastPage = useRef(0)
  lastPage.current = pageCount - 1
  useEffect(() => {
    const pages = scroller.current as HTMLDivElement
    const isPush = createWheelPushes()
    let aim = 0
    function turn(event: WheelEvent) {
      const { deltaX, deltaY, ctrlKey, target, timeStamp } = event
      // Those are for the way back and the size of the page.
      if (ctrlKey || Math.abs(deltaX) >= Math.abs(deltaY)) return
      const isNew = isPush({ size: deltaY, at: timeStamp })
      if (scrollsText(target as Element, pages, deltaY)) return
      event.preventDefault()
      if (!isNew) return
      const page = (progress.isMoving() ? aim : progress.getPage()) + Math.sign(deltaY)
      aim = Math.min(Math.max(page, 0), lastPage.current)
      pages.scrollTo({ top: aim * pages.clientHeight, behavior: 'smooth' })
    }
    pages.addEventListener('wheel', turn, { passive: false })
    return () => pages.removeEventListener('wheel', turn)
  }, [progress])

  useImperativeHandle(ref, () => ({
    jumpTo(page) {
      scrollTo(page)
      progress.move(page)
    },
  }))

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only hears that the browser is about to scroll
    <div
      ref={scroller}
      style={keepsSidewaysDrags ? wideView : view}
      onScroll={handleScroll}
      onWheel={events.onPush}
      onKeyDown={events.onPush}
      onTouchStart={({ target }) => {
        touch(true)
        events.onPush?.()
        // What is touched may leave the page under the finger, and the end of the touch is told to it alone.
        for (const end of ['touchend', 'touchcancel']) target.addEventListener(end, endTouch)
        touched.add(target)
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

/** A text on a page goes first, as far as it reaches. */
function scrollsText(target: Element, pages: Element, way: number) {
  for (let part: Element | null = target; part && part !== pages; part = part.parentElement) {
    const { scrollTop, scrollHeight, clientHeight } = part
    const room = way > 0 ? scrollHeight - clientHeight - scrollTop : scrollTop
    if (room >= 1 && /auto|scroll/.test(getComputedStyle(part).overflowY)) return true
  }
  return false
}
