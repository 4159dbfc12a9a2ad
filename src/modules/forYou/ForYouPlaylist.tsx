import { useFocusEffect, useIsFocused } from 'expo-router'
import { useCallback, useLayoutEffect, useMemo, useRef } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import Toast from 'react-native-toast-message'
import type { ForYouFeedEntry } from '@/contract/records/forYou'
import { type Reel, ReelPager, type ReelSlot, StreamStatus, usePageHeight, useReel } from '@/modules/reel'
import type { PagerHandle } from '@/platform/pager/pager.types'
import { useAppSelector } from '@/state/hooks'
import { forYouFeedActions } from '@/state/slices/forYouFeedSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { createForYouFeedKey } from './createForYouFeedKey'
import { ForYouVideoPlayer } from './ForYouVideoPlayer'
import { endSwipeUpHint } from './ScrollingInto'
import { trackClipFault } from './trackClipFault'
import { useNextBatch } from './useNextBatch'

/** Shows the For You feed, with one clip per full-screen page. */
export function ForYouPlaylist() {
  const feed = useAppSelector(({ forYouFeed }) => forYouFeed.feed)
  return feed.length > 0 ? <Feed feed={feed} /> : <EmptyFeed />
}

function EmptyFeed() {
  const { t } = useTranslation()
  const { status, retry } = useNextBatch(true)
  return (
    <View style={styles.list}>
      <StreamStatus status={status} />
      {status === 'failing' && (
        <Pressable
          role="button"
          aria-label={t('errors:try_again')}
          style={StyleSheet.absoluteFill}
          onPress={retry}
        />
      )}
    </View>
  )
}

function Feed({ feed }: { feed: ForYouFeedEntry[] }) {
  const { top } = useSafeAreaInsets()
  const wasSwipeHintShown = useAppSelector((state) => state.persistedLocalData.scrollingIntroShown)
  const { pageHeight, measurePage } = usePageHeight('forYouPageHeight')
  const pager = useRef<PagerHandle>(null)
  const { reel, slots } = useReel({
    // The feed can contain the same clip several times, so the position in the feed serves as the id.
    sources: useMemo(
      () =>
        feed.map(({ videoUrl, seriesCoverUrl }, index) => ({
          id: index,
          uri: videoUrl,
          positionMillis: 0,
          posterUrl: seriesCoverUrl,
        })),
      [feed],
    ),
    firstPage: 0,
    isLooping: true,
    events: { current: { onFault: trackClipFault } },
    // New clips are only added at the end of the feed, so the current one is still at the same position.
    findPage: (position) => position,
    jumpTo: (page) => pager.current?.jumpTo(page),
  })

  const current = slots.find(({ isCurrent }) => isCurrent)
  const page = current?.page ?? 0
  useCurrentVideo(reel, createForYouFeedKey(feed[page]?.id ?? -1, page))
  const { retry } = useNextBatch(page === feed.length - 1)

  useLayoutEffect(() => () => Toast.hide(), [])

  const renderPage = useCallback(
    ({ clip, page, isCurrent }: ReelSlot) => {
      const entry = feed[page]
      return (
        entry && <ForYouVideoPlayer key={page} clip={clip} entry={entry} page={page} isCurrent={isCurrent} />
      )
    },
    [feed],
  )

  return (
    <View style={[styles.list, { paddingTop: top }]}>
      <View style={styles.list} onLayout={measurePage}>
        <ReelPager
          ref={pager}
          reel={reel}
          slots={slots}
          pageCount={feed.length}
          firstPage={0}
          pageHeight={pageHeight}
          showsFirstFrame
          hasCovers
          showsSoundHint={wasSwipeHintShown}
          onSwipeAttempt={() => {
            retry()
            if (current?.clip.get().hasFrame) endSwipeUpHint()
          }}
          renderPage={renderPage}
        />
      </View>
    </View>
  )
}

/** Plays the current clip whenever the tab gains focus, even if the viewer had paused it. */
function useCurrentVideo(reel: Reel, key: string) {
  const isPlaying = useIsFocused()
  useFocusEffect(useCallback(() => reel.getClip()?.send({ type: 'play' }), [reel]))
  useLayoutEffect(() => {
    store.dispatch(forYouFeedActions.setCurrentVideo({ key, isPlaying }))
  }, [key, isPlaying])
}

const styles = StyleSheet.create({ list: { flex: 1, backgroundColor: 'black' } })
