import { useWindowDimensions } from 'react-native'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Switch } from '@/components/Switch'
import { Text } from '@/components/Text'
import type { SeriesAutoUnlockSetting } from '@/contract/records/wallet'
import { CoverImage } from '@/modules/series'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { HistoryList } from './HistoryList'
import { useAutoUnlockSwitch } from './useAutoUnlockSwitch'

/** Lists the series that the viewer has started, each with a switch for auto-unlock. */
export function SeriesAutoUnlockSettings() {
  const { t } = useTranslation()
  const { userId } = useUser()
  const request = api.v1.series.autoUnlockSettings.useQuery({
    queryKey: queryKeys.wallet.seriesAutoUnlockSettings(userId).queryKey,
    queryData: { query: { userId } },
    enabled: userId !== '',
  })
  return (
    <HistoryList
      entries={request.data?.body.seriesAutoUnlockSettings}
      request={request}
      emptyText={t('profile:no_series_started_yet')}
      emptyIcon="film-outline"
      getKey={({ seriesId }) => seriesId}
      renderEntry={(series) => <SeriesRow series={series} />}
    />
  )
}

function SeriesRow({ series }: { series: SeriesAutoUnlockSetting }) {
  const { t } = useTranslation()
  const { width } = useWindowDimensions()
  const { isOn, change } = useAutoUnlockSwitch(series)
  const { seriesTitle, coverUrl, maxEpisodeNumberReached } = series
  return (
    <Box flexDirection="row" alignItems="center" gap={12} marginBottom={20}>
      <CoverImage source={coverUrl} width={80} height={115} />
      <Box width={width / 2} flexShrink={1} gap={4}>
        <Text size="lg" weight="bold">
          {seriesTitle}
        </Text>
        <Text size="sm" color={colors.dark.textAlt.secondary}>
          {t('profile:played_to_episode', { episode: maxEpisodeNumberReached })}
        </Text>
      </Box>
      <Box marginLeft="auto">
        <Switch value={isOn} onValueChange={change} aria-label={seriesTitle} />
      </Box>
    </Box>
  )
}
