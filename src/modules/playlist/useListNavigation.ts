import Toast from 'react-native-toast-message'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { useAppDispatch } from '@/state/hooks'
import { setAttemptedToNavigateToLockedEpisode } from '@/state/slices/playlistSlice'

interface ListNavigationProps {
  /** Accompany each of the events. */
  facts: object
  episodes: PlaylistEpisode[]
  goTo: (page: number) => void
}

/** Leads to an episode of the list. Of the locked ones only the first can be reached. */
export function useListNavigation({ facts, episodes, goTo }: ListNavigationProps) {
  const dispatch = useAppDispatch()
  return (episodeNumber: number) => {
    const payload = { ...facts, episodeNumberClicked: episodeNumber }
    Toast.hide()
    trackInfo('episode-list_navigation-clicked', payload)

    const page = episodes.findIndex(({ number }) => number === episodeNumber)
    if (!episodes[page]?.protectedStreamUrl) {
      const isFirstLockedEpisode = page >= 0 && Boolean(episodes[page - 1]?.protectedStreamUrl)
      trackInfo('episode-list_navigation-locked_episode-clicked', { ...payload, isFirstLockedEpisode })
      if (!isFirstLockedEpisode) {
        dispatch(setAttemptedToNavigateToLockedEpisode(true))
        return
      }
    }
    goTo(page)
  }
}
