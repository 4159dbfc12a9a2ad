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
  /** Sideways drags are the pages' own: a browser doesn't go back for them. */
  keepsSidewaysDrags?: boolean
  /** Another page covers more of the view than the one before. */
  onApproach: (page: number) => void
  /** Another page fills the view. */
  onArrive: (page: number) => void
  /** A finger lies on the pages, or they move; false once they rest. */
  onMoving: (isMoving: boolean) => void
  /** The viewer is about to move the pages, or tries to where there are no more. */
  onPush?: () => void
  /** Only these pages have content; the others are empty room. */
  pages: { key: string; page: number; isInView: boolean; content: ReactNode }[]
}
