import { useEffect, useEffectEvent, useRef } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { trackInfo } from '@/analytics/trackInfo'
import { isLocked, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import { useAppSelector } from '@/state/hooks'
import { selectEpisodeBeingUnlocked } from '../unlock/UnlockingLabel'
import { unlockRemoteEpisode } from '../unlock/unlockRemoteEpisode'

interface UnlockAheadProps {
  facts: PlayerSeries
  /** The one in view. */
  episode: PlaylistEpisode
  nextEpisode: PlaylistEpisode | undefined
  /** 0 while it isn't known. */
  coinsBalance: number
}

/** Unlocks the next episode while the one before is watched; should that fail, the viewer meets the gate there. */
export function useUnlockAhead({ facts, episode, nextEpisode, coinsBalance }: UnlockAheadProps) {
  // The viewer may have turned it off on another device.
  const isAutoUnlockOn = useAppSelector(
    ({ session, seriesProgress }) =>
      session.progressStatus === 'current' && seriesProgress[facts.seriesId]?.isAutoUnlock === true,
  )
  const isUnlockRunning = useAppSelector(selectEpisodeBeingUnlocked) !== undefined
  const isNextOpen = useAppSelector(
    ({ playlist }) => !nextEpisode || nextEpisode.id in playlist.episodesUnlockedInCurrentSession,
  )
  // The service opens episodes in their order only.
  const isNextLocked = !isLocked(episode) && nextEpisode && isLocked(nextEpisode)
  const isCovered = nextEpisode !== undefined && nextEpisode.cost <= coinsBalance
  const isDue = isAutoUnlockOn && isNextLocked && !isNextOpen && isCovered && !isUnlockRunning

  const wasTried = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each arrival at an episode gives one try
  useEffect(() => {
    wasTried.current = false
  }, [episode.id])

  const unlockNext = useEffectEvent(() => {
    if (!nextEpisode || wasTried.current) return
    wasTried.current = true
    const { id: episodeId, number: episodeNumber, cost } = nextEpisode
    const { seriesTitle: _, ...payload } = describeEpisode(facts, nextEpisode)
    trackInfo('episode-auto_unlocking', { ...payload, cost })
    void unlockRemoteEpisode({
      ...facts,
      episodeId,
      episodeNumber,
      cost,
      autoUnlocked: true,
      autoUnlockNextEpisode: true,
      isCountdownUnlocked: false,
    })
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next of another episode may be due as well
  useEffect(() => {
    if (isDue) unlockNext()
  }, [isDue, episode.id])
}
