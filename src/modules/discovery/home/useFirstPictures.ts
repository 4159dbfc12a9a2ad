import { Image } from 'expo-image'
import { useEffect, useEffectEvent, useState } from 'react'
import { Dimensions } from 'react-native'
import type { DiscoveryShelf, DiscoveryShelvesResponse } from '@/contract/records/series'
import { defaultCoverSize } from './coverSize'

const IMAGE_TIMEOUT_MS = 1500

export function loadFirstPictures(
  { promotedSeriesList = [], overridedPromotedSeriesList = [] }: DiscoveryShelvesResponse,
  shelves: DiscoveryShelf[],
) {
  const coversInView = Math.ceil(Dimensions.get('window').width / defaultCoverSize.width)
  const promoted = overridedPromotedSeriesList[0] ?? promotedSeriesList[0]
  const covers = shelves.slice(0, 2).flatMap(({ data }) => data.slice(0, coversInView))
  return Image.prefetch(
    [promoted?.promotionalCoverUrl, ...covers.map(({ coverUrl }) => coverUrl)].filter(
      (url) => url !== undefined,
    ),
  )
}

/** Returns true once the images that are visible first have loaded, or after a timeout. */
export function useFirstPictures(response: DiscoveryShelvesResponse | undefined, sections: DiscoveryShelf[]) {
  const [isReady, setIsReady] = useState(false)

  const load = useEffectEvent(() => loadFirstPictures(response ?? { shelves: [] }, sections))

  const hasResponse = response !== undefined
  useEffect(() => {
    if (!hasResponse) return
    const show = () => setIsReady(true)
    const timer = setTimeout(show, IMAGE_TIMEOUT_MS)
    load().then(show, show)
    return () => clearTimeout(timer)
  }, [hasResponse])

  return isReady
}
