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

/** The shelves to show. A refresh after a return to the app updates them without changing their order. */
export function useStabilizedDiscoveryShelves({ queryData, resetDeps }: Options): DiscoveryShelf[] {
  const input = { response: queryData?.status === 200 ? queryData.body : undefined, resetDeps }
  const [state, send] = useReducer(stabilizeShelves, { resetDeps, hasReturned: false })
  // Updated during the render, so that no frame shows the old order.
  if (state.response !== input.response || !hasSameDeps(state, input)) send(input)

  useReturnToForeground(() => send('returned'))

  if (!input.response) return noShelves
  return state.stableShelves ?? input.response.shelves
}
