import { useWindowDimensions } from 'react-native'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { QnvCoin } from '@/components/QnvCoin'
import { Text } from '@/components/Text'
import type { UnlockedEpisodeEntry } from '@/contract/records/wallet'
import { useIsUserInEpisodePricing } from '@/modules/coins'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'
import { formatNumericDate } from './dates'
import { HistoryRow, LEFT_SHARE } from './HistoryRow'

/** Tags with more letters than this are shown below the episode number, not beside it. */
const MAX_INLINE_TAG_LENGTH = 22
/** Average width of a letter in small text, in points. */
const LETTER_WIDTH = 7.3
const GAP = 10

const narrowLetters = /[fijlrtI .,:;'’!-]/g

/** Estimates the width of a title in points. Measured with the titles of the local service. */
function estimateTitleWidth(title: string) {
  const wideCount = title.replace(narrowLetters, '').length
  return 11 * wideCount + 5 * (title.length - wideCount)
}

/**
 * Returns a function that creates the texts of an entry, and decides whether its title needs two lines, and its tag
 * "Auto-unlocked" a separate line.
 */
export function useEntryTexts(showLanguage: boolean) {
  const { t } = useTranslation()
  const { width, fontScale } = useWindowDimensions()
  const availableWidth = (width - 2 * SCREEN_PADDING) * LEFT_SHARE
  return ({ seriesTitle, episodeNumber, language, autoUnlocked }: UnlockedEpisodeEntry) => {
    const prefix = showLanguage && language ? `${language.toUpperCase()} - ` : ''
    const episode = prefix + t('profile:episode_number', { episodeNumber })
    const tag = autoUnlocked ? t('profile:auto_unlocked') : ''
    const isWide = (episode.length + tag.length) * LETTER_WIDTH * fontScale > availableWidth - GAP
    return {
      episode,
      tag,
      isTagBelow: tag !== '' && (tag.length > MAX_INLINE_TAG_LENGTH || isWide),
      isTitleLong: estimateTitleWidth(seriesTitle || '') * fontScale > availableWidth,
    }
  }
}

interface EpisodeUnlockedItemProps {
  item: UnlockedEpisodeEntry
  showLanguage: boolean
}

export function EpisodeUnlockedItem({ item, showLanguage }: EpisodeUnlockedItemProps) {
  const { episode, tag, isTagBelow } = useEntryTexts(showLanguage)(item)
  return (
    <HistoryRow right={<RenderUnlockType {...item} />}>
      <Text size="lg" weight="bold" numberOfLines={2}>
        {item.seriesTitle}
      </Text>
      <Box flexDirection={isTagBelow ? 'column' : 'row'} columnGap={GAP}>
        <Text size="sm" numberOfLines={1} flexShrink={0}>
          {episode}
        </Text>
        {tag !== '' && (
          <Text size="sm" color={colors.dark.accent.secondary} flexShrink={1}>
            {tag}
          </Text>
        )}
      </Box>
      <Text size="sm" color={colors.dark.textAlt.secondary}>
        {formatNumericDate(item.timestamp)}
      </Text>
    </HistoryRow>
  )
}

function RenderUnlockType({ unlockType, cost }: Pick<UnlockedEpisodeEntry, 'unlockType' | 'cost'>) {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  if (unlockType === 'countdown-elapsed')
    return <Text size="sm">{t('playlist:countdown').toLowerCase()}</Text>
  if (unlockType !== 'coins' || isInEpisodePricing) return null
  return (
    <Box flexDirection="row" alignItems="center" gap={8}>
      <Text size="lg">{cost}</Text>
      <QnvCoin scale={1.5} />
    </Box>
  )
}
