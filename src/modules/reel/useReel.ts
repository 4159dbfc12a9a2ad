import { useNavigation } from 'expo-router'
import { useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react'
import type { ClipSource } from './clip.types'
import type { ReelEvents } from './createClip'
import { createReel } from './createReel'

interface ReelProps {
  sources: ClipSource[]
  /** Only read on mount: later changes have no effect. */
  firstPage: number
  /** The callbacks can change, and can be set after this hook was called. */
  events: { readonly current: ReelEvents }
  /** Only read on mount: later changes have no effect. */
  isLooping?: boolean
  /** Called when `sources` has changed. Returns the new page of the clip that the viewer is watching. */
  findPage: (clipId: number) => number
  jumpTo: (page: number) => void
}

/** Creates a reel: clips that the viewer swipes through. They pause when another screen opens on top. */
export function useReel({ sources, firstPage, isLooping, events, findPage, jumpTo }: ReelProps) {
  const navigation = useNavigation()
  const [reel] = useState(() => createReel(sources, firstPage, events, { isLooping }))
  const slots = useSyncExternalStore(reel.subscribe, reel.getSlots)

  // `useFocusEffect` runs too late: if this screen mounts behind another one, its clip would already be playing.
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

  useLayoutEffect(() => reel.open(), [reel])
  // Not a layout effect, because React runs layout cleanups before it removes the players from the screen.
  useEffect(() => reel.release, [reel])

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
