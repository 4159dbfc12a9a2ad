import { useEffect, useEffectEvent } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { trackInfo } from '@/analytics/trackInfo'
import { isForSale, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import type { ReelSlot } from '@/modules/reel'
import { setCurrentEpisode } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'

interface EpisodeInViewProps {
  series: PlayerSeries
  episodes: PlaylistEpisode[]
  slots: ReelSlot[]
  isMovieMode: boolean
}

/** Returns the current and the next episode. Stores the current one, and sends an analytics event if it is locked. */
export function useEpisodeInView({ series, episodes, slots, isMovieMode }: EpisodeInViewProps) {
  const shownId = slots.find(({ isCurrent }) => isCurrent)?.clip.source.id
  // Found by its id, because right after the list has changed, the pager still has the old page number.
  const index = episodes.findIndex((one) => one.id === shownId)
  const episode = episodes[index]

  const { id, number, protectedStreamUrl: streamUrl, horizontalStreamUrl } = episode ?? {}
  useEffect(() => {
    if (id !== undefined && number !== undefined)
      store.dispatch(setCurrentEpisode({ [series.seriesId]: { id, number } }))
  }, [series.seriesId, id, number])

  // In movie mode, episodes without a landscape stream are tracked as locked, too.
  const shownStreamUrl = (isMovieMode ? horizontalStreamUrl : streamUrl) ?? ''
  const isBlocked = episode !== undefined && isForSale({ ...episode, protectedStreamUrl: shownStreamUrl })
  const trackLocked = useEffectEvent(() => {
    if (!episode) return
    const payload = { ...describeEpisode(series, episode), cost: episode.cost }
    if (streamUrl) trackInfo('locked_episode-with_stream_url-reached', { streamUrl, ...payload })
    else trackInfo('locked_episode-reached', payload)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each episode
  useEffect(() => {
    if (isBlocked) trackLocked()
  }, [isBlocked, id])

  return { episode, nextEpisode: episodes[index + 1] }
}
