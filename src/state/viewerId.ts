import { localStorage } from './storage/localStorage'

const readStored = () => localStorage.get('viewerId') ?? ''

/** Whose data this run holds. Stored beside them, as it may end before its next viewer is known. */
let viewerId = readStored()

export const getViewerId = () => viewerId

export function setViewerId(next: string) {
  viewerId = next
}

/** Another tab of the browser may have changed the viewer, and this one hear of it a while later. */
export const isStoredFor = (id: string) => readStored() === id
