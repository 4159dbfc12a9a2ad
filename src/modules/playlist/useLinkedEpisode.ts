import { useLocalSearchParams, useNavigation } from 'expo-router'
import { useEffect, useState } from 'react'
import { useAppSelector } from '@/state/hooks'

type EpisodeParams = { episodeNumber?: string }

/** Returns the number of the episode that a link has named, until the player has opened it. */
export function useLinkedEpisode() {
  const { episodeNumber } = useLocalSearchParams<EpisodeParams>()
  const navigation = useNavigation<{ setParams: (changes: EpisodeParams) => void }>()
  const [openedNumber, setOpenedNumber] = useState<string>()
  const trackedNumber = useAppSelector(({ session }) => session.navigationHistory[0]?.params.episodeNumber)

  // Remove the number from the route only after `NavigationHistoryTracker` has tracked this screen, because the event
  // contains the number.
  const isObsolete =
    episodeNumber !== undefined && episodeNumber === openedNumber && episodeNumber === trackedNumber
  useEffect(() => {
    if (isObsolete) navigation.setParams({ episodeNumber: undefined })
  }, [navigation, isObsolete])

  return {
    episodeNumber,
    /** Call when the linked episode has opened. Otherwise a reload of the page would open it again. */
    clearEpisodeNumber: () => setOpenedNumber(episodeNumber),
  }
}
