import { useEffect, useEffectEvent, useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { Box } from '@/components/Box'
import { Icon } from '@/components/Icon'
import type { ForYouFeedEntry } from '@/contract/records/forYou'
import { type Clip, Fade, usePlayback } from '@/modules/reel'
import { useAppSelector } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { createForYouFeedKey } from './createForYouFeedKey'
import { InfoBox } from './InfoBox'
import { ScrollingInto } from './ScrollingInto'

interface ForYouVideoPlayerProps {
  clip: Clip
  entry: ForYouFeedEntry
  /** The position of `entry` in the feed. */
  page: number
  isCurrent: boolean
}

/** Shows the controls and the information about the series on top of a clip. */
export function ForYouVideoPlayer({ clip, entry, page, isCurrent }: ForYouVideoPlayerProps) {
  useInViewReports(clip, entry, page)
  const { t } = useTranslation()
  const isPaused = usePlayback(clip, (info) => info.isPaused)
  // No play icon while another screen is on top: the clip resumes automatically when the viewer returns to the feed.
  const isTapNeeded = usePlayback(clip, (info) => info.isPaused && !info.isCovered)
  return (
    <>
      <Pressable
        role="button"
        aria-label={t(isPaused ? 'ui:play' : 'playlist:pause')}
        testID="video-tap-area"
        style={StyleSheet.absoluteFill}
        onPress={clip.press}
      >
        <Fade isVisible={isCurrent && isTapNeeded} style={StyleSheet.absoluteFill}>
          <Box flex={1} alignItems="center" justifyContent="center">
            <Icon name="play" size={64} color="rgba(255, 255, 255, 0.8)" />
          </Box>
        </Fade>
      </Pressable>
      <InfoBox entry={entry} />
      <ScrollingInto clip={clip} isCurrent={isCurrent} />
    </>
  )
}

/** Sends an analytics event when a loaded clip comes into view, and when its tab gains or loses focus. */
function useInViewReports(clip: Clip, entry: ForYouFeedEntry, page: number) {
  const key = createForYouFeedKey(entry.id, page)
  const mayPlay = useAppSelector(({ forYouFeed: { currentVideo } }) =>
    currentVideo.key === key ? currentVideo.isPlaying !== false : undefined,
  )
  const isReady = usePlayback(clip, ({ status }) => status === 'ready')
  const [wasReady, setWasReady] = useState(false)
  if (isReady && !wasReady) setWasReady(true)
  const report = useEffectEvent(() => {
    const { seriesId, seriesSlug, id } = entry
    trackInfo('for_you-video_in_view', { seriesId, slug: seriesSlug, videoId: id })
  })
  useEffect(() => {
    if (mayPlay !== undefined && wasReady) report()
  }, [mayPlay, wasReady])
}
