import { useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import type { PagerHandle } from '@/platform/pager.types'
import { arrangeSlots, movePager, openPager } from './slots'
import { findSamePlace } from './startingPoint'

/** Which episode is in view, and what the players around it hold. */
export function usePlayerPager(episodes: PlaylistEpisode[], initialPage: number) {
  const pager = useRef<PagerHandle>(null)
  const [state, setState] = useState(() => openPager(episodes.length, initialPage))
  const [shownEpisodes, setShownEpisodes] = useState(episodes)
  const [movedTo, setMovedTo] = useState<{ page: number }>()

  // Another list may arrive at any time. The viewer stays at the same episode, from the first drawing on.
  if (episodes !== shownEpisodes) {
    const shown = shownEpisodes[state.current]
    const page = Math.max(shown ? findSamePlace(episodes, shown) : 0, 0)
    setShownEpisodes(episodes)
    if (page === state.current) {
      setState({ ...state, pageCount: episodes.length })
    } else {
      setState(openPager(episodes.length, page))
      setMovedTo({ page })
    }
  }

  useLayoutEffect(() => {
    if (movedTo) pager.current?.jumpTo(movedTo.page)
  }, [movedTo])

  return {
    pager,
    currentPage: state.current,
    slots: useMemo(() => arrangeSlots(state), [state]),
    onApproach: useCallback((page: number) => setState((last) => movePager(last, 'approach', page)), []),
    onArrive: useCallback((page: number) => setState((last) => movePager(last, 'arrive', page)), []),
    onServed: useCallback((page: number) => setState((last) => movePager(last, 'served', page)), []),
  }
}
