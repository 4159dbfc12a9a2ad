import { replaceEqualDeep } from '@tanstack/react-query'
import type { DiscoveryShelf, DiscoveryShelvesResponse } from '@/contract/records/series'
import { mergeStoriesInShelves } from './mergeShelves'

interface ShelvesInput {
  response?: DiscoveryShelvesResponse
  /** If one of these values changes, the shelves return to the order of the service's response. */
  resetDeps: readonly unknown[]
}

interface StabilizedShelves extends ShelvesInput {
  /**
   * Set by the first response after a return to the app. Responses after later returns update these shelves, but keep
   * their order.
   */
  stableShelves?: DiscoveryShelf[]
  /** True if the viewer has returned to the app, and no response has arrived since. */
  hasReturned: boolean
}

export const hasSameDeps = (one: ShelvesInput, other: ShelvesInput) =>
  one.resetDeps.every((value, index) => value === other.resetDeps[index])

export function stabilizeShelves(
  state: StabilizedShelves,
  event: ShelvesInput | 'returned',
): StabilizedShelves {
  if (event === 'returned') return state.hasReturned ? state : { ...state, hasReturned: true }

  const { response, resetDeps } = event
  const stableShelves = hasSameDeps(state, event) ? state.stableShelves : undefined
  if (!response || response === state.response) return { ...state, response, resetDeps, stableShelves }
  if (!state.hasReturned) return { response, resetDeps, hasReturned: false }
  const merged = mergeStoriesInShelves(stableShelves ?? [], response.shelves)
  return { response, resetDeps, stableShelves: replaceEqualDeep(stableShelves, merged), hasReturned: false }
}
