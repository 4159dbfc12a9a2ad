import { onNetworkChange } from '@/platform/network'
import { createVideoPlayer } from '@/platform/video'
import type { VideoPlayer, VideoPlayerOptions } from '@/platform/video.types'
import { type Clip, type ClipSource, createClip, type ReelEvents } from './createClip'
import { takePreparedClip } from './preparedClip'
import { arrangeSlots, movePager, openPager, type PagerEvent } from './slots'

/** One of the players with the page that it has for the time being. */
export interface ReelSlot {
  player: VideoPlayer
  clip: Clip
  page: number
  isCurrent: boolean
}

/** Clips, one a page, of which one plays. The players live as long as the reel; their clips come and go. */
export function createReel(
  firstSources: ClipSource[],
  firstPage: number,
  events: { readonly current: ReelEvents },
  options?: VideoPlayerOptions,
) {
  let sources = firstSources
  let pager = openPager(sources.length, firstPage)
  let slots: ReelSlot[] = []
  const covers = new Set<'screen' | 'modal'>()
  /** Where a jump that is about to come leads to. */
  let target: { page: number; positionMillis: number } | undefined
  const players: VideoPlayer[] = []
  const watchers = new Set<() => void>()

  function onServed(clip: Clip) {
    const slot = slots.find((one) => one.clip === clip)
    if (slot) move({ type: 'served', page: slot.page })
  }

  function fillSlot(index: number, page: number): ReelSlot {
    const source = sources[page] as ClipSource
    const isCurrent = page === pager.current
    const last = slots[index]
    const { id, isWide, posterUrl } = last?.clip.source ?? {}
    // When the pictures change their shape, the clip in view is loaded anew at once; its neighbours wait for their turn.
    if (last && id === source.id && (isCurrent || isWide === source.isWide)) {
      last.clip.setSource(source)
      const isSame = last.page === page && last.isCurrent === isCurrent && posterUrl === source.posterUrl
      return isSame ? last : { ...last, page, isCurrent }
    }
    last?.clip.dispose()
    const mayBePrepared = isCurrent && !players[index] && !options?.isLooping
    const prepared = mayBePrepared ? takePreparedClip(source) : undefined
    players[index] ??= prepared?.player ?? createVideoPlayer(options)
    const player = players[index]
    const clip = createClip({ player, source, known: prepared?.known, events, onServed })
    if (target?.page === page) clip.startAt(target.positionMillis)
    return { player, clip, page, isCurrent }
  }

  function fillSlots() {
    const next = arrangeSlots(pager).map(({ page }, index) => fillSlot(index, page))
    for (const { clip } of slots.slice(next.length)) clip.dispose()
    if (next.length === slots.length && next.every((slot, index) => slot === slots[index])) return
    slots = next
    for (const watcher of [...watchers]) watcher()
  }

  /** Whatever leaves the view stops before another clip starts. */
  function direct() {
    // It may have been seen already, or have nothing to load.
    const next = slots.find(({ page }) => page === pager.current + 1)
    if (next && (!next.clip.source.uri || next.clip.get().hasFrame))
      pager = movePager(pager, { type: 'served', page: next.page })
    const plans = arrangeSlots(pager).map((plan, index) => ({ ...plan, slot: slots[index] as ReelSlot }))
    plans.sort((a, b) => Number(a.slot.isCurrent) - Number(b.slot.isCurrent))
    for (const { slot, place, mayLoad } of plans) {
      const { clip, isCurrent } = slot
      if (place !== clip.get().place) {
        if (isCurrent && covers.size > 0) clip.tell('hold')
        clip.tell(place)
      }
      if (mayLoad) clip.allowLoading()
    }
  }

  function move(event: PagerEvent) {
    const next = movePager(pager, event)
    if (next === pager) return
    pager = next
    fillSlots()
    direct()
    if (event.type === 'arrive') target = undefined
  }

  const getClip = () => slots.find(({ isCurrent }) => isCurrent)?.clip
  let stopListening = () => {}
  fillSlots()

  return {
    getSlots: () => slots,
    subscribe(watcher: () => void) {
      watchers.add(watcher)
      return () => void watchers.delete(watcher)
    },
    move,
    /** The one in view. */
    getClip,
    /** Before a jump into the middle of a clip. */
    startAt(page: number, positionMillis: number) {
      target = { page, positionMillis }
      slots.find((slot) => slot.page === page)?.clip.startAt(positionMillis)
    },
    /** Another list: the page is where the viewer goes on. True when that is another one than before. */
    setSources(newSources: ClipSource[], page: number) {
      const clip = getClip()
      const isMoved = page !== pager.current
      sources = newSources.map((source) =>
        isMoved && source.id === clip?.source.id
          ? { ...source, positionMillis: clip.get().positionMillis }
          : source,
      )
      const isSameStream = sources[page]?.isWide === clip?.source.isWide
      const isCurrentServed = pager.isCurrentServed && isSameStream
      pager = isMoved
        ? openPager(sources.length, page)
        : { ...pager, pageCount: sources.length, isCurrentServed }
      fillSlots()
      direct()
      return isMoved
    },
    isCovered: () => covers.size > 0,
    /** Something lies over this screen: nothing plays, and nothing starts by itself. */
    setCovered(isCovered: boolean, by: 'screen' | 'modal' = 'screen') {
      if (isCovered) covers.add(by)
      else covers.delete(by)
      if (isCovered) getClip()?.tell('hold')
    },
    open() {
      direct()
      stopListening = onNetworkChange(({ isConnected }) => {
        if (isConnected) for (const { clip } of slots) clip.retry()
      })
    },
    release() {
      stopListening()
      for (const { clip } of slots) clip.dispose()
      for (const player of players) player.release()
    },
  }
}

export type Reel = ReturnType<typeof createReel>
