import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { trackInfo } from '@/analytics/trackInfo'
import { isLocked, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import { useAppSelector } from '@/state/hooks'
import { selectEpisodeBeingUnlocked } from '../unlock/UnlockingLabel'
import { unlockRemoteEpisode } from '../unlock/unlockRemoteEpisode'

interface AutoUnlockNextProps {
  series: PlayerSeries
  /** The episode that the viewer sees. */
  episode: PlaylistEpisode
  nextEpisode: PlaylistEpisode | undefined
  /** The balance without bonus coins, or 0 until it has loaded. */
  coinsBalance: number
}

/** Unlocks the next episode while the current one plays. If that fails, the viewer can still unlock it themselves. */
export function useAutoUnlockNext({ series, episode, nextEpisode, coinsBalance }: AutoUnlockNextProps) {
  // The auto-unlock setting is part of the series progress. It may have changed on another device, so wait until
  // the progress has been refreshed.
  const isAutoUnlockOn = useAppSelector(
    ({ session, seriesProgress }) =>
      session.progressStatus === 'current' && seriesProgress[series.seriesId]?.isAutoUnlock === true,
  )
  const isUnlockRunning = useAppSelector(selectEpisodeBeingUnlocked) !== undefined
  const isNextOpen = useAppSelector(
    ({ playlist }) => !nextEpisode || nextEpisode.id in playlist.episodesUnlockedInCurrentSession,
  )
  // The service only unlocks the next episode if the current one is unlocked.
  const isNextLocked = !isLocked(episode) && nextEpisode && isLocked(nextEpisode)
  const isAffordable = nextEpisode !== undefined && nextEpisode.cost <= coinsBalance
  // A player behind another screen must not spend coins.
  const isPlayerInFront = useIsFocused()
  const isDue =
    isPlayerInFront && isAutoUnlockOn && isNextLocked && !isNextOpen && isAffordable && !isUnlockRunning

  const wasTried = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: one attempt each time an episode is opened
  useEffect(() => {
    wasTried.current = false
  }, [episode.id])

  const unlockNext = useEffectEvent(() => {
    if (!nextEpisode || wasTried.current) return
    wasTried.current = true
    const { id: episodeId, number: episodeNumber, cost } = nextEpisode
    const { seriesTitle: _, ...payload } = describeEpisode(series, nextEpisode)
    trackInfo('episode-auto_unlocking', { ...payload, cost })
    void unlockRemoteEpisode({
      ...series,
      episodeId,
      episodeNumber,
      cost,
      autoUnlocked: true,
      autoUnlockNextEpisode: true,
      isCountdownUnlocked: false,
    })
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode has another next one
  useEffect(() => {
    if (isDue) unlockNext()
  }, [isDue, episode.id])
}
