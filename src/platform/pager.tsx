import { useEffect, useImperativeHandle, useRef, useState } from 'react'
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, View } from 'react-native'
import type { PagerProps } from './pager.types'
import { createPagerProgress } from './pagerProgress'

export function Pager({ ref, pageCount, initialPage, pageHeight, pages, ...events }: PagerProps) {
  const scroller = useRef<ScrollView>(null)
  const handlers = useRef(events)
  handlers.current = events
  const [progress] = useState(() => createPagerProgress(initialPage, handlers))
  useEffect(() => progress.stop, [progress])
  const shownPage = useRef(initialPage)
  // The system scrolls there again whenever it changes.
  const [firstOffset] = useState({ x: 0, y: initialPage * pageHeight })

  const handleMove = (distance: number) => {
    shownPage.current = Math.round(distance)
    progress.move(distance)
  }
  const handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    handleMove(nativeEvent.contentOffset.y / pageHeight)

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
      onTouchStart={() => progress.touch(true)}
      onTouchEnd={() => progress.touch(false)}
      onTouchCancel={() => progress.touch(false)}
      onScrollBeginDrag={() => progress.touch(true)}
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
