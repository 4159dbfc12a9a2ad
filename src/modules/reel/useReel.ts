import { useNavigation } from 'expo-router'
import { useEffect, useEffectEvent, useLayoutEffect, useState, useSyncExternalStore } from 'react'
import type { ClipSource } from './clip.types'
import type { ReelEvents } from './createClip'
import { createReel, type Reel } from './createReel'

interface ReelProps {
  sources: ClipSource[]
  /** Only read on mount: later changes have no effect. */
  firstPage: number
  /** The callbacks can change, and can be set after this hook was called. */
  events: { readonly current: ReelEvents }
  /** Only read on mount: later changes have no effect. */
  isLooping?: boolean
  /** Returns the page of the clip that the viewer is watching. Called on mount, and when `sources` has changed. */
  findPage: (clipId: number) => number
  jumpTo: (page: number) => void
}

/** Creates a reel: clips that the viewer swipes through. They pause when another screen opens on top. */
export function useReel({ sources, firstPage, isLooping, events, findPage, jumpTo }: ReelProps) {
  const [reel] = useState(() => createReel(sources, firstPage, events, { isLooping }))
  const slots = useSyncExternalStore(reel.subscribe, reel.getSlots)
  useOpenReel(reel)

  const replaceSources = useEffectEvent((newSources: ClipSource[]) => {
    const clip = reel.getClip()
    const page = clip ? findPage(clip.source.id) : 0
    const isMoved = reel.setSources(newSources, page)
    if (isMoved) jumpTo(page)
  })
  useLayoutEffect(() => replaceSources(sources), [sources])

  return { reel, slots }
}

/** Opens the reel together with its screen. */
function useOpenReel(reel: Reel) {
  const navigation = useNavigation()
  // `useFocusEffect` runs too late: if this screen mounts behind another one, its clip would already be playing.
  useLayoutEffect(() => {
    reel.setCovered(!navigation.isFocused())
    const cleanups = [
      reel.open(),
      navigation.addListener('focus', () => reel.setCovered(false)),
      navigation.addListener('blur', () => reel.setCovered(true)),
    ]
    return () => {
      for (const cleanUp of cleanups) cleanUp()
    }
  }, [reel, navigation])
  // Not a layout effect, because React runs layout cleanups before it removes the players from the screen.
  useEffect(() => reel.release, [reel])
}
