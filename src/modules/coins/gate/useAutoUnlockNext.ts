import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { trackInfo } from '@/analytics/trackInfo'
import { isLocked, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import { useAppSelector } from '@/state/hooks'
import { isTemporary, type UnlockResult } from '../unlock/unlockRemoteEpisode'

interface AutoUnlockNextProps {
  series: PlayerSeries
  /** The episode that the viewer sees. */
  episode: PlaylistEpisode
  /** Undefined if auto-unlock may not pay for the next episode. */
  nextEpisode: PlaylistEpisode | undefined
  unlock: (episode: PlaylistEpisode) => Promise<UnlockResult>
  /** Called if the service has refused to unlock the next episode. */
  onRefusal: (episode: PlaylistEpisode, outcome: UnlockResult) => void
}

/** Unlocks the next episode while the current one plays. Tries this once for each episode that the viewer opens. */
export function useAutoUnlockNext({ series, episode, nextEpisode, unlock, onRefusal }: AutoUnlockNextProps) {
  const isReady = useAppSelector(
    ({ session, playlist }) =>
      // The viewer may have turned auto-unlock off on another device, so wait until the progress has been refreshed.
      session.progressStatus === 'current' &&
      playlist.episodeIdBeingUnlocked === undefined &&
      !(Number(nextEpisode?.id) in playlist.episodesUnlockedInCurrentSession),
  )
  // The service only unlocks the next episode if the current one is unlocked.
  const isNext = nextEpisode !== undefined && isLocked(nextEpisode) && !isLocked(episode)
  // A player behind another screen must not spend coins.
  const isDue = useIsFocused() && isReady && isNext

  const unlockNext = useEffectEvent(async () => {
    if (!nextEpisode) return
    const { seriesTitle: _, ...payload } = describeEpisode(series, nextEpisode)
    trackInfo('episode-auto_unlocking', { ...payload, cost: nextEpisode.cost })
    const outcome = await unlock(nextEpisode)
    if (outcome.result !== 'success' && !isTemporary(outcome)) onRefusal(nextEpisode, outcome)
  })

  /** The id of the episode that played during the last attempt. */
  const triedDuring = useRef<number>(undefined)
  useEffect(() => {
    if (!isDue || triedDuring.current === episode.id) return
    triedDuring.current = episode.id
    void unlockNext()
  }, [isDue, episode.id])
}
