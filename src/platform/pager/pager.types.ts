import type { ReactNode, Ref } from 'react'

export interface PagerHandle {
  /** Shows a page without an animation. */
  jumpTo: (page: number) => void
}

export interface PagerProps {
  ref?: Ref<PagerHandle>
  pageCount: number
  /** Read on mount. */
  initialPage: number
  /**
   * The measured height of the pager. A rounded one would add up over the pages of a long list. Browsers ignore it and
   * use the height of the pager's element.
   */
  pageHeight: number
  /** Browsers don't navigate back when the viewer drags sideways. */
  preventsBackSwipe?: boolean
  /** Another page covers more of the view than the previous one. */
  onApproach: (page: number) => void
  /** Another page fills the view. */
  onArrive: (page: number) => void
  /** True while a finger touches the pages, and while they move. */
  onMoving: (isMoving: boolean) => void
  /** The viewer starts to turn the page, or tries to turn it after the last one. */
  onSwipeAttempt?: () => void
  /** The pages with content. All others are empty space. */
  pages: { key: string; page: number; isInView: boolean; content: ReactNode }[]
}
