import { Image } from 'expo-image'
import { useEffect, useEffectEvent, useState } from 'react'
import { useWindowDimensions } from 'react-native'
import type { DiscoveryShelf, DiscoveryShelvesResponse } from '@/contract/records/series'
import { defaultCoverSize } from './coverSize'

const LONGEST_WAIT = 1500

/** The pictures that the first screen shows are there, or take so long that the viewer sees them come. */
export function useFirstPictures(answer: DiscoveryShelvesResponse | undefined, sections: DiscoveryShelf[]) {
  const [isReady, setIsReady] = useState(false)
  const coversInView = Math.ceil(useWindowDimensions().width / defaultCoverSize.width)

  const load = useEffectEvent(() => {
    const { promotedSeriesList = [], overridedPromotedSeriesList = [] } = answer ?? {}
    const promoted = overridedPromotedSeriesList[0] ?? promotedSeriesList[0]
    const covers = sections.slice(0, 2).flatMap(({ data }) => data.slice(0, coversInView))
    return Image.prefetch(
      [promoted?.promotionalCoverUrl, ...covers.map(({ coverUrl }) => coverUrl)].filter(
        (url) => url !== undefined,
      ),
    )
  })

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
