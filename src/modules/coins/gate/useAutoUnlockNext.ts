import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { trackInfo } from '@/analytics/trackInfo'
import { isLocked, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import { useAppSelector } from '@/state/hooks'
import { unlockRemoteEpisode } from '../unlock/unlockRemoteEpisode'

interface AutoUnlockNextProps {
  series: PlayerSeries
  /** The episode that the viewer sees. */
  episode: PlaylistEpisode
  nextEpisode: PlaylistEpisode | undefined
  /** The balance without bonus coins, or 0 until it has loaded. */
  coinsBalance: number
}

/** Unlocks the next episode while the current one plays. If that fails, the gate offers it when the viewer gets there. */
export function useAutoUnlockNext({ series, episode, nextEpisode, coinsBalance }: AutoUnlockNextProps) {
  const isWanted = useAppSelector(
    ({ session, seriesProgress, playlist }) =>
      // The viewer may have turned auto-unlock off on another device, so wait until the progress has been refreshed.
      session.progressStatus === 'current' &&
      seriesProgress[series.seriesId]?.isAutoUnlock === true &&
      playlist.episodeIdBeingUnlocked === undefined &&
      !(Number(nextEpisode?.id) in playlist.episodesUnlockedInCurrentSession),
  )
  // The service only unlocks the next episode if the current one is unlocked.
  const isNext = !isLocked(episode) && nextEpisode !== undefined && isLocked(nextEpisode)
  // A player behind another screen must not spend coins.
  const isDue = useIsFocused() && isWanted && isNext && nextEpisode.cost <= coinsBalance

  const unlockNext = useEffectEvent(() => {
    if (!nextEpisode) return
    const { id: episodeId, number: episodeNumber, cost } = nextEpisode
    const { seriesTitle: _, ...payload } = describeEpisode(series, nextEpisode)
    trackInfo('episode-auto_unlocking', { ...payload, cost })
    void unlockRemoteEpisode({
      ...series,
      episodeId,
      episodeNumber,
      cost,
      cause: 'auto-unlock',
      autoUnlockNextEpisode: true,
    })
  })

  const lastTriedAt = useRef<number>(undefined)
  useEffect(() => {
    if (!isDue || lastTriedAt.current === episode.id) return
    lastTriedAt.current = episode.id
    unlockNext()
  }, [isDue, episode.id])
}
