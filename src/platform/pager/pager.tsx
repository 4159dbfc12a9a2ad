import { useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, View } from 'react-native'
import type { PagerProps } from './pager.types'
import { createPagerProgress } from './pagerProgress'

/** In ms: while the system lays the pages out anew, it tells of places where nobody went. */
const LAYOUT_TIME = 300

export function Pager({ ref, pageCount, initialPage, pageHeight, pages, ...events }: PagerProps) {
  const scroller = useRef<ScrollView>(null)
  const handlers = useRef(events)
  handlers.current = events
  const [progress] = useState(() => createPagerProgress(initialPage, handlers))
  useEffect(() => progress.stop, [progress])
  const shownPage = useRef(initialPage)
  const layoutEnd = useRef(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each height
  useLayoutEffect(() => {
    layoutEnd.current = performance.now() + LAYOUT_TIME
  }, [pageHeight])
  // The system scrolls there again whenever it changes.
  const [firstOffset] = useState({ x: 0, y: initialPage * pageHeight })

  const handleMove = (distance: number) => {
    shownPage.current = Math.round(distance)
    progress.move(distance)
  }
  function handleScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    const distance = nativeEvent.contentOffset.y / pageHeight
    if (performance.now() > layoutEnd.current || Math.round(distance) === shownPage.current)
      handleMove(distance)
  }
  function touch() {
    layoutEnd.current = 0
    progress.touch(true)
  }

  const scrollTo = (page: number) => scroller.current?.scrollTo({ y: page * pageHeight, animated: false })

  useImperativeHandle(ref, () => ({
    jumpTo(page) {
      scrollTo(page)
      handleMove(page)
    },
  }))

  return (
    <ScrollView
      ref={scroller}
      style={{ height: pageHeight }}
      contentContainerStyle={{ height: pageCount * pageHeight }}
      contentOffset={firstOffset}
      // The first page again, and after each change of the height the one that is shown.
      onContentSizeChange={() => scrollTo(shownPage.current)}
      onScroll={handleScroll}
      scrollEventThrottle={16}
      // The scroller takes the touch over when it becomes a drag.
      onTouchStart={() => {
        touch()
        events.onPush?.()
      }}
      onTouchEnd={() => progress.touch(false)}
      onTouchCancel={() => progress.touch(false)}
      onScrollBeginDrag={touch}
      onScrollEndDrag={() => progress.touch(false)}
      pagingEnabled
      bounces={false}
      overScrollMode="never"
      decelerationRate="normal"
      scrollsToTop={false}
      showsVerticalScrollIndicator={false}
      // Android loses a video that leaves the tree.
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
