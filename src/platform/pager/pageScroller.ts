import type { RefObject } from 'react'
import type { PagerHandle } from './pager.types'
import { createPagerProgress, type PagerHandlers } from './pagerProgress'

interface PagerElements {
  /** Has the size of the pager. */
  frame: HTMLElement
  /** Scrolls within the frame, and is as high as one page. */
  viewport: HTMLElement
  /** Contains an empty element for each page, at which the browser can stop scrolling. */
  stops: HTMLElement
}

/** Scrolls the pages in a browser, where CSS scroll snapping makes them stop at whole pages. */
export class PageScroller implements PagerHandle {
  private readonly progress
  /** The page in view, or the one to which the wheel or a key turns. */
  private targetPage: number
  private elements!: PagerElements

  constructor(initialPage: number, handlers: RefObject<PagerHandlers>) {
    this.targetPage = initialPage
    this.progress = createPagerProgress(initialPage, handlers, () => this.handleRest())
  }

  attach(elements: PagerElements) {
    this.elements = elements
    this.fitPages()
    const observer = new ResizeObserver(() => this.fitPages())
    observer.observe(elements.frame)
    return () => {
      observer.disconnect()
      this.progress.stop()
    }
  }

  /** False while the pages are on the way to the target. */
  get isAtTarget() {
    return this.progress.isAtPage(this.targetPage)
  }

  /** Turns to the next page, or with -1 to the previous one, even if the last turn hasn't ended yet. */
  turn(direction: number) {
    const page = this.targetPage + direction
    this.scrollTo(Math.min(Math.max(page, 0), this.elements.stops.childElementCount - 1), 'smooth')
  }

  jumpTo(page: number) {
    this.scrollTo(page, 'instant')
    this.progress.move(page, true)
  }

  handleScroll() {
    const { scrollTop, clientHeight } = this.elements.viewport
    if (clientHeight > 0) this.progress.move(scrollTop / clientHeight)
  }

  handleScrollEnd() {
    const { progress } = this
    // If the pager is resized or jumps while the pages move, Firefox can stop between two pages.
    if (!progress.isTouched() && !progress.isAtPage()) this.scrollTo(progress.getNearest(), 'smooth')
  }

  handleTouch(touched: EventTarget) {
    const { progress } = this
    // A touch can stop the pages before they reach the target. From there, a swipe turns only one page.
    this.setTarget(progress.getNearest(), 1)
    progress.touch()
    // Browsers send the end of a touch only to the element where it began, even if React has since removed it.
    for (const type of ['touchend', 'touchcancel']) touched.addEventListener(type, progress.release)
  }

  private handleRest() {
    this.setTarget(this.progress.getNearest())
    this.fitPages()
  }

  private scrollTo(page: number, behavior: ScrollBehavior) {
    const { viewport } = this.elements
    this.setTarget(page)
    viewport.scrollTo({ top: page * viewport.clientHeight, behavior })
  }

  /**
   * The browser can only stop at pages that are at most `reach` pages from the target. `scrollSnapStop` isn't enough to
   * limit a swipe: Chromium ignores it if the finger moves fast over most of the screen, and would turn two pages.
   */
  private setTarget(targetPage: number, reach = Number.POSITIVE_INFINITY) {
    this.targetPage = targetPage
    const stops = [...this.elements.stops.children] as HTMLElement[]
    for (const [page, { style }] of stops.entries())
      style.scrollSnapAlign = Math.abs(page - targetPage) <= reach ? 'start' : 'none'
  }

  /**
   * Gives the pages the height of the pager. On the way to another page, they keep their old height until they rest.
   * Otherwise the browser would scroll on to a position that now belongs to a different page.
   */
  private fitPages() {
    const { frame, viewport } = this.elements
    const { clientHeight } = frame
    // The height is 0 while the pager is hidden.
    if (clientHeight === 0 || clientHeight === viewport.clientHeight || !this.isAtTarget) return
    // `clientHeight` is rounded. With `height: 100%`, each page could be a fraction higher. This would add up, and later
    // pages would never count as arrived.
    viewport.style.height = `${clientHeight}px`
    this.scrollTo(this.targetPage, 'instant')
  }
}
