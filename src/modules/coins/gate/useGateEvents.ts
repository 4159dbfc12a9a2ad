import { useEffect, useEffectEvent, useRef } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { setIsEpisodeGateVisible } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

interface ShownGate {
  isShown: boolean
  /** False while the gate closes, after the viewer has swiped to an unlocked episode. */
  isLocked: boolean
  payload: { episodeId: number; cost: number }
}

/** Tracks when the gate is shown and closed, and stores whether it is visible, so that other features can react. */
export function useGateEvents({ isShown, isLocked, payload }: ShownGate) {
  const offered = useRef<ShownGate['payload']>(undefined)
  const isOffering = isShown && isLocked

  const trackOffer = useEffectEvent(() => {
    offered.current = payload
    trackInfo('episode_gate-shown', payload)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode and price is tracked
  useEffect(() => {
    if (isOffering) trackOffer()
  }, [isOffering, payload.episodeId, payload.cost])

  useEffect(() => {
    store.dispatch(setIsEpisodeGateVisible(isShown))
    if (!isShown && offered.current) trackInfo('episode_gate-closed', offered.current)
    return () => void store.dispatch(setIsEpisodeGateVisible(false))
  }, [isShown])
}
