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

/** Returns the shelves to show. When they are refreshed after a return to the app, they keep their order. */
export function useStabilizedDiscoveryShelves({ queryData, resetDeps }: Options): DiscoveryShelf[] {
  const input = { response: queryData?.status === 200 ? queryData.body : undefined, resetDeps }
  const [state, send] = useReducer(stabilizeShelves, { resetDeps, hasReturned: false })
  // Update the state during the render and not in an effect, so that the old order is never visible.
  if (state.response !== input.response || !hasSameDeps(state, input)) send(input)

  useReturnToForeground(() => send('returned'))

  if (!input.response) return noShelves
  return state.stableShelves ?? input.response.shelves
}
