import { Image } from 'expo-image'
import { useEffect, useEffectEvent, useState } from 'react'
import { Dimensions } from 'react-native'
import type { DiscoveryShelf, DiscoveryShelvesResponse } from '@/contract/records/series'
import { defaultCoverSize } from './coverSize'

const LONGEST_WAIT = 1500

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

/** The pictures that the first screen shows are there, or take so long that the viewer sees them come. */
export function useFirstPictures(answer: DiscoveryShelvesResponse | undefined, sections: DiscoveryShelf[]) {
  const [isReady, setIsReady] = useState(false)

  const load = useEffectEvent(() => loadFirstPictures(answer ?? { shelves: [] }, sections))

  const hasAnswer = answer !== undefined
  useEffect(() => {
    if (!hasAnswer) return
    const show = () => setIsReady(true)
    const timer = setTimeout(show, LONGEST_WAIT)
    load().then(show, show)
    return () => clearTimeout(timer)
  }, [hasAnswer])

  return isReady
}
