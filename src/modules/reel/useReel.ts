import { useNavigation } from 'expo-router'
import { useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { ClipSource } from './clip.types'
import type { ReelEvents } from './createClip'
import { createReel } from './createReel'

interface ReelProps {
  sources: ClipSource[]
  /** Read on mount. */
  firstPage: number
  events: ReelEvents
  /** Read on mount. */
  isLooping?: boolean
  /** Returns the page of a clip after `sources` has changed, so that the viewer keeps watching it. */
  findPage: (clipId: number) => number
  jumpTo: (page: number) => void
}

/** Creates the reel of a screen. Its clips pause while another screen is on top. */
export function useReel({ sources, firstPage, isLooping, findPage, jumpTo, ...props }: ReelProps) {
  const events = useValueAsRef(props.events)
  const navigation = useNavigation()
  const [reel] = useState(() => createReel(sources, firstPage, events, { isLooping }))
  const slots = useSyncExternalStore(reel.subscribe, reel.getSlots)

  // Not with `useFocusEffect`, which runs too late for a screen that is covered as soon as it mounts.
  useLayoutEffect(() => {
    reel.setCovered(!navigation.isFocused())
    const stopListening = [
      navigation.addListener('focus', () => reel.setCovered(false)),
      navigation.addListener('blur', () => reel.setCovered(true)),
    ]
    return () => {
      for (const stop of stopListening) stop()
    }
  }, [reel, navigation])

  useLayoutEffect(() => {
    reel.open()
    return reel.release
  }, [reel])

  const shownSources = useRef(sources)
  useLayoutEffect(() => {
    if (sources === shownSources.current) return
    shownSources.current = sources
    const clip = reel.getClip()
    const page = clip ? findPage(clip.source.id) : 0
    const isMoved = reel.setSources(sources, page)
    if (isMoved) jumpTo(page)
  })

  return { reel, slots }
}
