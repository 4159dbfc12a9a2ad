import { memo, type ReactNode, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Pager } from '@/platform/pager/pager'
import type { PagerHandle, PagerProps } from '@/platform/pager/pager.types'
import { VideoView } from '@/platform/video/video'
import type { Reel, ReelSlot } from './createReel'
import { SoundHint } from './SoundHint'
import { StreamStatus } from './StreamStatus'
import { usePlayback } from './usePlayback'
import { VideoPoster } from './VideoPoster'

interface PageProps {
  slot: ReelSlot
  isPictureInPictureEnabled?: boolean
  /** Before it plays, a clip shows its first frame instead of its poster. */
  showsFirstFrame?: boolean
  /** The posters are series covers, which are shorter than clips. */
  hasCovers?: boolean
  /** Clips don't extend under the status bar and the home indicator. */
  isInsideSafeArea?: boolean
  /** False while the page shows another hint. */
  showsSoundHint?: boolean
  /** Renders the texts and buttons on top of a clip. */
  renderPage: (slot: ReelSlot) => ReactNode
}

interface ReelPagerProps
  extends Omit<PageProps, 'slot'>,
    Pick<PagerProps, 'pageCount' | 'pageHeight' | 'preventsBackSwipe' | 'onSwipeAttempt'> {
  ref: Ref<PagerHandle>
  reel: Reel
  slots: ReelSlot[]
  firstPage: number
  /** Called when a page fills the view, just before its clip starts. */
  onArrive?: PagerProps['onArrive']
}

/** Shows the clips of a reel as full-screen pages. */
export function ReelPager({
  ref,
  reel,
  slots,
  pageCount,
  firstPage,
  pageHeight,
  onArrive,
  onSwipeAttempt,
  preventsBackSwipe,
  ...page
}: ReelPagerProps) {
  return (
    <Pager
      ref={ref}
      pageCount={pageCount}
      initialPage={firstPage}
      pageHeight={pageHeight}
      onSwipeAttempt={onSwipeAttempt}
      preventsBackSwipe={preventsBackSwipe}
      onMoving={(isMoving) => reel.move({ isMoving })}
      onApproach={(nearest) => reel.move({ nearest })}
      onArrive={(arrived, isJump) => {
        onArrive?.(arrived, isJump)
        reel.move({ current: arrived, nearest: arrived })
      }}
      pages={slots.map((slot, index) => ({
        key: String(index),
        page: slot.page,
        isInView: slot.isCurrent,
        content: <Page slot={slot} {...page} />,
      }))}
    />
  )
}

const Page = memo(function Page({
  slot,
  isPictureInPictureEnabled = false,
  showsFirstFrame = false,
  hasCovers = false,
  isInsideSafeArea = false,
  showsSoundHint = true,
  renderPage,
}: PageProps) {
  const { player, clip, isCurrent } = slot
  const { top, bottom } = useSafeAreaInsets()
  const isFrameShown = usePlayback(
    clip,
    ({ hasFrame, isPlaying, positionMillis }) =>
      hasFrame && (showsFirstFrame || isPlaying || positionMillis > 0),
  )
  return (
    <View style={styles.page}>
      <View style={[StyleSheet.absoluteFill, isInsideSafeArea && { top, bottom }]}>
        <VideoView
          player={player}
          style={StyleSheet.absoluteFill}
          isPictureInPictureEnabled={isPictureInPictureEnabled && isCurrent}
        />
        <VideoPoster posterUrl={clip.source.posterUrl} isCover={hasCovers} isVisible={!isFrameShown} />
      </View>
      {isCurrent && <ClipStatus clip={clip} />}
      {renderPage(slot)}
      {isCurrent && showsSoundHint && <SoundHint clip={clip} />}
    </View>
  )
})

function ClipStatus({ clip }: Pick<ReelSlot, 'clip'>) {
  const status = usePlayback(clip, ({ status, hasFrame }) =>
    status === 'ready' && !hasFrame ? 'loading' : status,
  )
  return <StreamStatus status={status} />
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: 'black' },
})
