import { useEffect, useEffectEvent, useRef } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { setIsEpisodeGateVisible } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

interface ShownGate {
  isShown: boolean
  /** On the way back to an open episode the gate is still shown, but offers nothing. */
  isOffered: boolean
  payload: { episodeId: number; cost: number }
}

/** Tells the app and the analytics what the gate shows. */
export function useGateEvents({ isShown, isOffered, payload }: ShownGate) {
  const offered = useRef<ShownGate['payload']>(undefined)
  const isOffering = isShown && isOffered

  const trackOffer = useEffectEvent(() => {
    offered.current = payload
    trackInfo('episode_gate-shown', payload)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another episode or price is another offer
  useEffect(() => {
    if (isOffering) trackOffer()
  }, [isOffering, payload.episodeId, payload.cost])

  useEffect(() => {
    store.dispatch(setIsEpisodeGateVisible(isShown))
    if (!isShown && offered.current) trackInfo('episode_gate-closed', offered.current)
    return () => void store.dispatch(setIsEpisodeGateVisible(false))
  }, [isShown])
}
