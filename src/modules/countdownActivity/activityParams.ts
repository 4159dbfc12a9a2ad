import { api } from '@/client/serviceClient'
import { isLocked, type SeriesPlaylist } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { fetchSeriesDetails } from '@/modules/series'
import type { ActivityParams } from '@/platform/liveActivity/liveActivity.types'
import { appConfigVariables } from '@/state/configuration'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

export const deepLinkSource = appConfigVariables.pages.liveActivityLink

const toLink = (target: string, key: string) =>
  `${deepLinkSource}?${target}&event_source=widget&event_key=${key}`

/** Returns the most recently updated progress that has a countdown. The countdown may have finished. */
export function findLatestCountdown(allProgress: Record<string, SeriesProgress>) {
  const [latest] = Object.entries(allProgress)
    .filter(([, { countdownExpiresAt }]) => countdownExpiresAt)
    .map(([seriesId, progress]) => ({ ...progress, seriesId: Number(seriesId) }))
    .sort((a, b) => Date.parse(b.updatedAt) - Date.parse(a.updatedAt))
  return latest
}

/**
 * Returns the episode that the countdown unlocks. The viewer's progress is usually at the last unlocked episode, so this
 * is the first locked one from there on.
 */
function findCountdownEpisode({ playlistItems }: SeriesPlaylist, currentEpisodeId: number) {
  const episodes = playlistItems.filter(({ type }) => type === 'episode').map(({ data }) => data)
  const current = episodes.findIndex(({ id }) => id === currentEpisodeId)
  if (current === -1) return undefined
  return episodes.slice(current).find(isLocked) ?? episodes[current]
}

/**
 * Returns the data that the activity shows. Returns undefined if the series has no running countdown, or if its details
 * or episodes can't be fetched.
 */
export async function getActivityParams(seriesId?: number): Promise<ActivityParams | undefined> {
  const progress = seriesId === undefined ? undefined : store.getState().seriesProgress[seriesId]
  const nextReleaseTs = Date.parse(progress?.countdownExpiresAt ?? '')
  if (seriesId === undefined || !progress || !(nextReleaseTs > Date.now())) return undefined

  const details = await fetchSeriesDetails(seriesId)
  if (!details) return undefined
  const { status, body } = await api.v4.series.seriesPlaylist.query({ params: { seriesId } })
  if (status !== 200 || !body) return undefined
  const { currentEpisodeId } = progress
  const episode = findCountdownEpisode(body, currentEpisodeId)
  if (!episode) return undefined

  const { number } = episode
  return {
    series: {
      title: details.title,
      cover: details.coverUrl,
      nextReleaseTs,
      episodeId: number,
      seriesId: details.slug,
      currentEpisodeId,
    },
    continueButton: {
      label: i18n.t('widget:continue_reading'),
      link: toLink(`seriesId=${details.id}`, 'widget_continue_watching'),
    },
    startAnotherStoryButton: {
      label: i18n.t('widget:start_another_story'),
      link: toLink('path=discovery', 'widget_start_another_story'),
    },
    unlockedButton: {
      label: i18n.t('widget:read_now'),
      link: toLink(`seriesId=${details.id}`, 'widget_watch_now'),
    },
    translation: {
      chapter_id: i18n.t('widget:chapter_id', { number }),
      next_chapter: i18n.t('widget:next_chapter'),
      unlocked: i18n.t('widget:unlocked'),
      unlocks_in: i18n.t('widget:unlocks_in'),
      next_chapter_in: i18n.t('widget:next_chapter_in'),
      read: i18n.t('widget:read'),
    },
  }
}

/** Adds a size and a quality to the URL of a cover, so that the image service resizes it. */
export function createsActivityCoverURL({
  coverUrl,
  targetDimensions: { width, height } = {},
  quality = 95,
}: {
  coverUrl?: string
  targetDimensions?: { width?: number; height?: number }
  quality?: number
}) {
  if (!coverUrl) return undefined
  const [address, query] = coverUrl.split('?')
  const params = new URLSearchParams(query)
  for (const [name, value] of Object.entries({ height, width, quality })) {
    if (value) params.set(name, String(value))
  }
  return `${address}?${params}`
}
