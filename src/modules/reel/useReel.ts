import { useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { ClipSource } from './clipState'
import type { ReelEvents } from './createClip'
import { createReel } from './createReel'

interface ReelProps {
  sources: ClipSource[]
  /** Read when the reel is made. */
  firstPage: number
  events: ReelEvents
  /** Read when the reel is made. */
  isLooping?: boolean
  /** Another list may come at any time: the page where the viewer of this clip goes on. */
  findPage: (clipId: number) => number
  jumpTo: (page: number) => void
}

/** The reel of a screen. */
export function useReel({ sources, firstPage, isLooping, findPage, jumpTo, ...props }: ReelProps) {
  const events = useValueAsRef(props.events)
  const [reel] = useState(() => createReel(sources, firstPage, events, { isLooping }))
  const slots = useSyncExternalStore(reel.subscribe, reel.getSlots)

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
