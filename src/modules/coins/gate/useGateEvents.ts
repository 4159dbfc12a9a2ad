import { useEffect, useEffectEvent, useRef } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { useAppDispatch } from '@/state/hooks'
import { setIsEpisodeGateVisible } from '@/state/slices/sessionSlice'

interface ShownGate {
  isShown: boolean
  /** On the way back to an open episode the gate is still shown, but offers nothing. */
  isLocked: boolean
  payload: { episodeId: number; cost: number }
}

/** Tells the app and the analytics what the gate shows. */
export function useGateEvents({ isShown, isLocked, payload }: ShownGate) {
  const dispatch = useAppDispatch()
  const offered = useRef<ShownGate['payload']>(undefined)
  const isOffering = isShown && isLocked

  const trackOffer = useEffectEvent(() => {
    offered.current = payload
    trackInfo('episode_gate-shown', payload)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another episode or price is another offer
  useEffect(() => {
    if (isOffering) trackOffer()
  }, [isOffering, payload.episodeId, payload.cost])

  useEffect(() => {
    dispatch(setIsEpisodeGateVisible(isShown))
    if (!isShown && offered.current) trackInfo('episode_gate-closed', offered.current)
    return () => void dispatch(setIsEpisodeGateVisible(false))
  }, [isShown, dispatch])
}
