import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { QnvCoin } from '@/components/QnvCoin'
import { Text } from '@/components/Text'
import type { UnlockedEpisodeEntry } from '@/contract/records/wallet'
import { useIsUserInEpisodePricing } from '@/modules/coins'
import { useTranslation } from '@/texts/useTranslation'
import { formatNumericDate } from './dates'
import { HistoryRow } from './HistoryRow'

/** Tags with more letters than this are shown below the episode number, not beside it. */
const MAX_INLINE_TAG_LENGTH = 22

interface EpisodeUnlockedItemProps {
  item: UnlockedEpisodeEntry
  showLanguage: boolean
}

export function EpisodeUnlockedItem({ item, showLanguage }: EpisodeUnlockedItemProps) {
  const { t } = useTranslation()
  const { seriesTitle, episodeNumber, language, autoUnlocked, timestamp } = item
  const tag = t('profile:auto_unlocked')
  return (
    <HistoryRow right={<RenderUnlockType {...item} />}>
      <Text size="lg" weight="bold" numberOfLines={2}>
        {seriesTitle}
      </Text>
      <Box
        flexDirection={tag.length > MAX_INLINE_TAG_LENGTH ? 'column' : 'row'}
        flexWrap="wrap"
        columnGap={10}
      >
        <Text size="sm">
          {showLanguage && language ? `${language.toUpperCase()} - ` : ''}
          {t('profile:episode_number', { episodeNumber })}
        </Text>
        {autoUnlocked && (
          <Text size="sm" color={colors.dark.accent.secondary}>
            {tag}
          </Text>
        )}
      </Box>
      <Text size="sm" color={colors.dark.textAlt.secondary}>
        {formatNumericDate(timestamp)}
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
