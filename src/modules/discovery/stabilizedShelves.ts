import { replaceEqualDeep } from '@tanstack/react-query'
import type { DiscoveryShelf, DiscoveryShelvesResponse } from '@/contract/records/series'
import { mergeStoriesInShelves } from './shelves'

interface ShelvesInput {
  /** Undefined while there is none. */
  answer?: DiscoveryShelvesResponse
  /** A change of any of them shows the shelves in their own order again. */
  resetDeps: readonly unknown[]
}

interface StabilizedShelves extends ShelvesInput {
  /** What the viewer saw before they left the app, kept in its order. */
  held?: DiscoveryShelf[]
  /** The viewer came back to the app, and no answer has arrived since. */
  isBack: boolean
}

export const hasSameDeps = (one: ShelvesInput, other: ShelvesInput) =>
  one.resetDeps.every((value, index) => value === other.resetDeps[index])

export function stabilizeShelves(
  state: StabilizedShelves,
  event: ShelvesInput | 'returned',
): StabilizedShelves {
  if (event === 'returned') return state.isBack ? state : { ...state, isBack: true }

  const { answer, resetDeps } = event
  const held = hasSameDeps(state, event) ? state.held : undefined
  if (!answer || answer === state.answer) return { ...state, answer, resetDeps, held }
  if (!state.isBack) return { answer, resetDeps, isBack: false }
  const merged = mergeStoriesInShelves(held ?? [], answer.shelves)
  return { answer, resetDeps, held: replaceEqualDeep(held, merged), isBack: false }
}
