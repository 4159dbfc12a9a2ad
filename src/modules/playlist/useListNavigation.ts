import Toast from 'react-native-toast-message'
import { trackInfo } from '@/analytics/trackInfo'
import { isLocked, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import { setAttemptedToNavigateToLockedEpisode } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import type { InitialProgress } from './startingPoint'

interface ListNavigationProps {
  series: PlayerSeries
  initialProgress: InitialProgress
  episodes: PlaylistEpisode[]
  goTo: (page: number) => void
}

/**
 * Returns a function that opens an episode from the list. Of the locked episodes, only the first one can be opened,
 * because viewers unlock them in order.
 */
export function useListNavigation({ series, initialProgress, episodes, goTo }: ListNavigationProps) {
  const { seriesId, seriesSlug, branchId, branchName } = series
  return (episodeNumber: number) => {
    const payload = {
      seriesId,
      episodeNumberClicked: episodeNumber,
      initialProgress,
      slug: seriesSlug,
      isAutoUnlock: store.getState().seriesProgress[seriesId]?.isAutoUnlock ?? null,
      hasTrailer: episodes[0]?.number === 0,
      branchId,
      branchName,
    }
    Toast.hide()
    trackInfo('episode-list_navigation-clicked', payload)

    const page = episodes.findIndex(({ number }) => number === episodeNumber)
    if (isLocked(episodes[page])) {
      const isFirstLockedEpisode = page >= 0 && !isLocked(episodes[page - 1])
      trackInfo('episode-list_navigation-locked_episode-clicked', { ...payload, isFirstLockedEpisode })
      if (!isFirstLockedEpisode) {
        store.dispatch(setAttemptedToNavigateToLockedEpisode(true))
        return
      }
    }
    goTo(page)
  }
}
