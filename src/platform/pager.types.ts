import type { ReactNode, Ref } from 'react'

export interface PagerHandle {
  /** Shows the page at once. */
  jumpTo: (page: number) => void
}

export interface PagerProps {
  ref?: Ref<PagerHandle>
  pageCount: number
  /** Read when the pager is made. */
  initialPage: number
  /** As the view was measured, or the pages of a long list drift apart. A browser goes by the pager's own height. */
  pageHeight: number
  /** Another page covers more of the view than the one before. */
  onApproach: (page: number) => void
  /** Another page fills the view. */
  onArrive: (page: number) => void
  /** A finger lies on the pages, or they move; false once they rest. */
  onMoving: (isMoving: boolean) => void
  /** Only these pages have content; the others are empty room. */
  pages: { key: string; page: number; isInView: boolean; content: ReactNode }[]
}
