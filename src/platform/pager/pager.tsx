import { useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, View } from 'react-native'
import type { PagerProps } from './pager.types'
import { createPagerProgress } from './pagerProgress'

/**
 * When the pager's height changes, the scroll position changes, too. Scroll events within this time therefore don't
 * mean that the viewer has scrolled.
 */
const LAYOUT_MS = 300

export function Pager({ ref, pageCount, initialPage, pageHeight, pages, ...events }: PagerProps) {
  const scroller = useRef<ScrollView>(null)
  const handlers = useRef(events)
  useLayoutEffect(() => {
    handlers.current = events
  })
  const [progress] = useState(() => createPagerProgress(initialPage, handlers))
  useEffect(() => progress.stop, [progress])
  const layoutEnd = useRef(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each height
  useLayoutEffect(() => {
    layoutEnd.current = performance.now() + LAYOUT_MS
  }, [pageHeight])
  const isLayingOut = () => performance.now() < layoutEnd.current
  // Always pass the same `contentOffset`, because the system scrolls to it whenever it changes.
  const [firstOffset] = useState({ x: 0, y: initialPage * pageHeight })

  function handleScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    const position = nativeEvent.contentOffset.y / pageHeight
    if (!isLayingOut() || Math.round(position) === progress.getNearest()) progress.move(position)
  }
  function touch() {
    layoutEnd.current = 0
    progress.touch()
  }

  const scrollTo = (page: number) => scroller.current?.scrollTo({ y: page * pageHeight, animated: false })

  useImperativeHandle(ref, () => ({
    jumpTo(page) {
      scrollTo(page)
      progress.move(page, true)
    },
  }))

  return (
    <ScrollView
      ref={scroller}
      style={{ height: pageHeight }}
      contentContainerStyle={{ height: pageCount * pageHeight }}
      contentOffset={firstOffset}
      onContentSizeChange={() => {
        // Keep the page in view when the height changes, but don't stop a swipe when pages are added.
        if (isLayingOut() || progress.isAtPage()) scrollTo(progress.getNearest())
      }}
      onScroll={handleScroll}
      scrollEventThrottle={16}
      // Handle touches and drags: when a touch becomes a drag, React Native only sends drag events.
      onTouchStart={() => {
        touch()
        events.onSwipeAttempt?.()
      }}
      onTouchEnd={progress.release}
      onTouchCancel={progress.release}
      onScrollBeginDrag={touch}
      onScrollEndDrag={progress.release}
      pagingEnabled
      bounces={false}
      overScrollMode="never"
      decelerationRate="normal"
      scrollsToTop={false}
      showsVerticalScrollIndicator={false}
      // On Android, videos disappear when their views are clipped (react-native #19610).
      removeClippedSubviews={false}
    >
      {pages.map(({ key, page, isInView, content }) => (
        <View
          key={key}
          aria-hidden={!isInView}
          style={{ position: 'absolute', left: 0, right: 0, top: page * pageHeight, height: pageHeight }}
        >
          {content}
        </View>
      ))}
    </ScrollView>
  )
}
