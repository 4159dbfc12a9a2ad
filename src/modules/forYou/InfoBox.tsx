import { LinearGradient } from 'expo-linear-gradient'
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { useSidePadding } from '@/components/window'
import type { ForYouFeedEntry } from '@/contract/records/forYou'
import { CoverImage, navigateToPlaylist } from '@/modules/series'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'
import { ExpandableSummary } from './ExpandableSummary'
import { ShareButton } from './ShareButton'

/** Shows information about the clip's series, and buttons that open it. Touches beside the buttons reach the clip. */
export function InfoBox({ entry }: { entry: ForYouFeedEntry }) {
  const { t } = useTranslation()
  const [isExpanded, setIsExpanded] = useState(false)
  const { seriesId, seriesSlug: slug, title, summary, seriesCoverUrl: coverUrl } = entry
  const facts = { seriesId, slug, videoId: entry.id }

  function toggleSummary() {
    trackInfo(isExpanded ? 'for_you_summary-collapsed' : 'for_you_summary-expanded', facts)
    setIsExpanded(!isExpanded)
  }

  function playSeries(source: 'watch_now_button' | 'series_cover' | 'summary_title') {
    trackInfo('for_you-series_played', { source, ...facts })
    navigateToPlaylist({ seriesId, slug, title, coverUrl, source: 'for_you_info_box' })
  }

  return (
    <View style={styles.box}>
      {isExpanded && (
        <Pressable style={StyleSheet.absoluteFill} onPress={toggleSummary} tabIndex={-1} aria-hidden />
      )}
      <LinearGradient
        colors={['transparent', 'rgba(0, 0, 0, 0.85)']}
        style={[styles.below, { paddingHorizontal: useSidePadding() }]}
      >
        <View style={styles.left}>
          <ExpandableSummary
            title={title}
            summary={summary}
            isExpanded={isExpanded}
            onToggle={toggleSummary}
            onPlay={() => playSeries('summary_title')}
          />
          <Button
            text={t('ui:watch_now')}
            icon={<Icon name="play-circle" size={24} color={colors.dark.white} />}
            onPress={() => playSeries('watch_now_button')}
          />
        </View>
        <View style={styles.right}>
          <ShareButton facts={facts} shareCount={entry.shareCount} />
          <CoverImage
            source={coverUrl}
            width={40}
            height={56}
            label={title}
            imageStyle={{ borderRadius: 6 }}
            onPress={() => playSeries('series_cover')}
          />
        </View>
      </LinearGradient>
    </View>
  )
}

const styles = StyleSheet.create({
  box: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  below: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 16,
    paddingTop: 48,
    paddingBottom: SCREEN_PADDING,
    pointerEvents: 'box-none',
  },
  left: { flex: 1, gap: 12, pointerEvents: 'box-none' },
  right: { alignItems: 'center', gap: 16, pointerEvents: 'box-none' },
})
