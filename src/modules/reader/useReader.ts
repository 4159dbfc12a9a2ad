import { useEffect, useEffectEvent, useState } from 'react'
import { Linking } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { closeScreen } from '@/components/closeScreen'
import { useUser } from '@/state/hooks'
import { setMorvelaShelfBookCurrentEpisode } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { toDownloadLink } from './addresses'
import { readMessage } from './readMessage'

interface Story {
  seriesId: string
  firstEpisode: number
  /** The number of the last episode that this app may show. */
  maxAllowedEpisodes: number
}

/** Returns the current episode, and a handler for messages from the web page that shows it. */
export function useReader({ seriesId, firstEpisode, maxAllowedEpisodes }: Story) {
  const { userId } = useUser()
  const [episode, setEpisode] = useState(firstEpisode)
  const isLastEpisode = episode >= maxAllowedEpisodes

  const track = (name: string, payload?: object) =>
    trackInfo(`morvela_reader-${name}`, { episodeNumber: episode, seriesId, maxAllowedEpisodes, ...payload })

  const trackFirst = useEffectEvent(() => track('episode-open', { source: 'shelf' }))
  useEffect(() => trackFirst(), [])

  function goTo(next: number) {
    if (next > maxAllowedEpisodes) {
      track('open-download_link')
      void Linking.openURL(toDownloadLink({ seriesId, episode }, userId)).catch(() => {})
      return
    }
    store.dispatch(setMorvelaShelfBookCurrentEpisode({ seriesId, currentEpisode: next }))
    setEpisode(next)
    track('episode-open', { episodeNumber: next, source: 'next-button' })
  }

  function handleMessage(text: string) {
    const message = readMessage(text)
    switch (message?.action) {
      case 'goToEpisode':
        track('goToEpisode', { nextEpisodeNumber: message.number })
        goTo(message.number)
        break
      case 'close':
        track('close')
        closeScreen()
        break
      case 'next':
        track('episode-finished', { isLastAllowedEpisode: isLastEpisode })
        goTo(episode + 1)
        break
      case 'sidebarToggle':
        track('sidebar-toggle', { isOpen: message.isOpen })
    }
  }

  return { episode, isLastEpisode, handleMessage }
}
