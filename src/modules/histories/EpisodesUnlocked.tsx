import { useState } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { EpisodeUnlockedItem, useEntryWords } from './EpisodeUnlockedItem'
import { HistoryList } from './HistoryList'
import { getRowHeight } from './HistoryRow'

/** Every episode that the viewer has opened, with what it cost. */
export function EpisodesUnlocked() {
  const { t } = useTranslation()
  const { userId } = useUser()
  const request = api.v1.user.episodesUnlocked.useQuery({
    queryKey: queryKeys.wallet.episodesUnlocked(userId).queryKey,
    queryData: { query: { userId } },
    enabled: userId !== '',
  })
  const entries = request.data?.body.episodesUnlocked
  // Once they are shown, the languages stay: a refreshed list doesn't jump.
  const [showLanguage, setShowLanguage] = useState(false)
  if (!showLanguage && new Set(entries?.flatMap(({ language }) => language || [])).size > 1)
    setShowLanguage(true)
  const readWords = useEntryWords(showLanguage)

  return (
    <HistoryList
      entries={entries}
      request={request}
      emptyText={t('profile:no_episodes_unlocked_yet')}
      emptyIcon="lock-open-outline"
      keyOf={({ episodeId }) => episodeId}
      renderEntry={(item) => <EpisodeUnlockedItem item={item} showLanguage={showLanguage} />}
      heightOf={(item) => getRowHeight(readWords(item).isTagBelow ? 3 : 2)}
    />
  )
}
