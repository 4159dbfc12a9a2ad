import type { ReactNode, Ref } from 'react'

export interface PagerHandle {
  /** Shows a page without an animation. */
  jumpTo: (page: number) => void
}

export interface PagerProps {
  ref?: Ref<PagerHandle>
  pageCount: number
  /** Only used on mount. Later changes have no effect. */
  initialPage: number
  /**
   * The measured height of the pager. Don't round it: in a long list, the error would add up from page to page.
   * Browsers ignore this value and use the height of the pager's element.
   */
  pageHeight: number
  /** Keeps browsers from navigating back when the viewer swipes sideways. */
  preventsBackSwipe?: boolean
  /** Called as soon as a new page fills more than half of the view. */
  onApproach: (page: number) => void
  /** Called when a new page fills the whole view. `isJump` is true if `jumpTo` has opened it. */
  onArrive: (page: number, isJump?: boolean) => void
  /** `isMoving` is true while a finger touches the pages, and while they move. */
  onMoving: (isMoving: boolean) => void
  /** Called when the viewer touches the pages, turns the wheel or presses a key, even if the page doesn't change. */
  onSwipeAttempt?: () => void
  /** The pages that have content. All others are empty. */
  pages: { key: string; page: number; isInView: boolean; content: ReactNode }[]
}
