import { useState } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { EpisodeUnlockedItem } from './EpisodeUnlockedItem'
import { HistoryList } from './HistoryList'

/** Lists the unlocked episodes and their prices. */
export function EpisodesUnlocked() {
  const { t } = useTranslation()
  const { userId } = useUser()
  const request = api.v1.user.episodesUnlocked.useQuery({
    queryKey: queryKeys.wallet.episodesUnlocked(userId).queryKey,
    queryData: { query: { userId } },
    enabled: userId !== '',
  })
  const entries = request.data?.body.episodesUnlocked
  // Show each entry's language if there is more than one language. Keep showing it after a refetch, so that the list
  // doesn't jump.
  const [showLanguage, setShowLanguage] = useState(false)
  if (!showLanguage && new Set(entries?.flatMap(({ language }) => language || [])).size > 1)
    setShowLanguage(true)

  return (
    <HistoryList
      entries={entries}
      request={request}
      emptyText={t('profile:no_episodes_unlocked_yet')}
      emptyIcon="lock-open-outline"
      getKey={({ episodeId }) => episodeId}
      renderEntry={(item) => <EpisodeUnlockedItem item={item} showLanguage={showLanguage} />}
    />
  )
}
