import { useReducer } from 'react'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import type { DiscoveryShelf } from '@/contract/records/series'
import type { ShelvesResponse } from './shelvesQuery'
import { hasSameDeps, stabilizeShelves } from './stabilizedShelves'

const noShelves: DiscoveryShelf[] = []

interface Options {
  queryData: ShelvesResponse | undefined
  resetDeps: readonly unknown[]
}

/** Returns the shelves to show. Their order can change at the first return to the app, but not at later ones. */
export function useStabilizedDiscoveryShelves({ queryData, resetDeps }: Options): DiscoveryShelf[] {
  const input = { response: queryData?.status === 200 ? queryData.body : undefined, resetDeps }
  const [state, send] = useReducer(stabilizeShelves, { resetDeps, hasReturned: false })
  // Update the state during the render, because an effect would only run after the shelves were drawn in an outdated
  // order.
  if (state.response !== input.response || !hasSameDeps(state, input)) send(input)

  useReturnToForeground(() => send('returned'))

  if (!input.response) return noShelves
  return state.stableShelves ?? input.response.shelves
}
