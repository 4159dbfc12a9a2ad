import { type CSSProperties, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import type { PagerProps } from './pager.types'
import { createPagerProgress } from './pagerProgress'

const view: CSSProperties = {
  position: 'absolute',
  inset: 0,
  overflowX: 'hidden',
  overflowY: 'scroll',
  overscrollBehavior: 'none',
  scrollSnapType: 'y mandatory',
  scrollbarWidth: 'none',
}
const emptyPage: CSSProperties = { height: '100%', scrollSnapAlign: 'start', scrollSnapStop: 'always' }
const filledPage: CSSProperties = { position: 'absolute', left: 0, right: 0, height: '100%', display: 'flex' }

/** The browser's own scroll snapping turns the pages. */
export function Pager({ ref, pageCount, initialPage, onApproach, onArrive, pages }: PagerProps) {
  const scroller = useRef<HTMLDivElement>(null)
  const [progress] = useState(() => createPagerProgress(initialPage))

  function handleScroll() {
    const { scrollTop = 0, clientHeight = 0 } = scroller.current ?? {}
    if (clientHeight > 0) progress.move(scrollTop / clientHeight, { onApproach, onArrive })
  }

  function scrollTo(page: number) {
    const { current } = scroller
    current?.scrollTo({ top: page * current.clientHeight, behavior: 'instant' })
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first page is placed here
  useLayoutEffect(() => scrollTo(initialPage), [])

  useImperativeHandle(ref, () => ({
    jumpTo(page) {
      scrollTo(page)
      handleScroll()
    },
  }))

  return (
    <div ref={scroller} style={view} onScroll={handleScroll}>
      {Array.from({ length: pageCount }, (_, page) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: an empty page is its place
        <div key={page} style={emptyPage} />
      ))}
      {pages.map(({ key, page, content }) => (
        <div key={key} style={{ ...filledPage, top: `${page * 100}%` }}>
          {content}
        </div>
      ))}
    </div>
  )
}
