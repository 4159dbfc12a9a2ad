import { useLayoutEffect, useMemo, useRef } from 'react'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { type ReelEvents, useReel } from '@/modules/reel'
import { expireOldProgress } from '@/modules/series'
import type { PagerHandle } from '@/platform/pager/pager.types'
import { findEpisodeIndex, type InitialProgress } from './startingPoint'
import { toClipSource } from './toClipSource'
import { useEpisodeEvents } from './useEpisodeEvents'
import { useProgressSync } from './useProgressSync'
import { useStoreSignals } from './useStoreSignals'

interface EpisodeReelProps {
  series: PlayerSeries
  episodes: PlaylistEpisode[]
  start: InitialProgress
  isOpenedPaused: boolean
  source: string
  isMovieMode: boolean
  isRotating: boolean
  reopen: (isPaused: boolean) => void
  onBack: () => void
}

/** Plays the episodes, reports what the viewer watches, and opens the next episode when one ends. */
export function useEpisodeReel({
  series,
  episodes,
  start,
  isOpenedPaused,
  source,
  isMovieMode,
  isRotating,
  reopen,
  onBack,
}: EpisodeReelProps) {
  const pager = useRef<PagerHandle>(null)
  const jumpTo = (page: number) => pager.current?.jumpTo(page)

  // `navigateToPlaylist` does this as well, but links and the browser's forward button don't call it. This effect must
  // run before the one in `useReel` that opens the first episode.
  useLayoutEffect(expireOldProgress, [])

  /** Set below, because the events of an episode need the reel. */
  const reelEvents = useRef<ReelEvents>({ onFault() {} })
  const { reel, slots } = useReel({
    sources: useMemo(
      () => episodes.map((episode) => toClipSource(episode, start, isMovieMode)),
      [episodes, start, isMovieMode],
    ),
    firstPage: start.indexInPlaylist,
    events: reelEvents,
    findPage: useFindPage(episodes),
    jumpTo,
  })
  const progressSync = useProgressSync({
    series,
    isLinked: start.isLinked === true,
    isRotating,
    getClip: reel.getClip,
    reopen,
  })
  const { events, setSource } = useEpisodeEvents({
    series,
    episodes,
    source,
    jumpTo,
    pause: () => reel.getClip()?.send({ type: 'pause' }),
    progressSync,
    onBack,
  })
  reelEvents.current = events
  useStoreSignals(reel)
  useLayoutEffect(() => {
    if (isOpenedPaused) reel.getClip()?.send({ type: 'pause' })
  }, [isOpenedPaused, reel])

  return {
    pager,
    reel,
    slots,
    setSource,
    /** Opens a page that the viewer has chosen. */
    goTo(page: number) {
      progressSync.handleChoice()
      jumpTo(page)
    },
    handleArrival(_: number, isJump?: boolean) {
      if (isJump) return
      setSource('user-scroll')
      progressSync.handleChoice()
    },
  }
}

/** Returns a function that finds the current episode again after the episode list has changed. */
function useFindPage(episodes: PlaylistEpisode[]) {
  const shownEpisodes = useRef(episodes)
  return (clipId: number) => {
    const shown = shownEpisodes.current.find(({ id }) => id === clipId)
    shownEpisodes.current = episodes
    return Math.max(shown ? findEpisodeIndex(episodes, shown) : 0, 0)
  }
}
