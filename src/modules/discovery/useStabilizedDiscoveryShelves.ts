import { useReducer } from 'react'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import type { DiscoveryShelf } from '@/contract/records/series'
import type { ShelvesAnswer } from './shelvesQuery'
import { hasSameDeps, stabilizeShelves } from './stabilizedShelves'

const noShelves: DiscoveryShelf[] = []

interface Options {
  queryData: ShelvesAnswer | undefined
  resetDeps: readonly unknown[]
}

/** The shelves to show. A refresh on return to the app doesn't move those that the viewer saw when leaving. */
export function useStabilizedDiscoveryShelves({ queryData, resetDeps }: Options): DiscoveryShelf[] {
  const input = { answer: queryData?.status === 200 ? queryData.body : undefined, resetDeps }
  const [state, send] = useReducer(stabilizeShelves, { resetDeps, isBack: false })
  // While drawing, so that no frame shows the order that is about to be replaced.
  if (state.answer !== input.answer || !hasSameDeps(state, input)) send(input)

  useReturnToForeground(() => send('returned'))

  if (!input.answer) return noShelves
  return state.held ?? input.answer.shelves
}
