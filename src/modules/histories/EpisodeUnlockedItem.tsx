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
import { HistoryRow, ROW_SHARE } from './HistoryRow'

/** Longer words stand on a line of their own. */
const LONGEST_TAG = 22
/** In points: as wide as a small letter is on the average. */
const LETTER_WIDTH = 7.3
const GAP = 10

/** Gives a function for the words of an entry, and whether its tag has a line of its own. */
export function useEntryWords(showLanguage: boolean) {
  const { t } = useTranslation()
  const { width, fontScale } = useWindowDimensions()
  const room = (width - 2 * SCREEN_PADDING) * ROW_SHARE - GAP
  return ({ episodeNumber, language, autoUnlocked }: UnlockedEpisodeEntry) => {
    const prefix = showLanguage && language ? `${language.toUpperCase()} - ` : ''
    const episode = prefix + t('profile:episode_number', { episodeNumber })
    const tag = autoUnlocked ? t('profile:auto_unlocked') : ''
    const isWide = (episode.length + tag.length) * LETTER_WIDTH * fontScale > room
    return { episode, tag, isTagBelow: tag !== '' && (tag.length > LONGEST_TAG || isWide) }
  }
}

interface EpisodeUnlockedItemProps {
  item: UnlockedEpisodeEntry
  showLanguage: boolean
}

export function EpisodeUnlockedItem({ item, showLanguage }: EpisodeUnlockedItemProps) {
  const { episode, tag, isTagBelow } = useEntryWords(showLanguage)(item)
  return (
    <HistoryRow right={<RenderUnlockType {...item} />}>
      <Text size="lg" weight="bold" numberOfLines={1}>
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
