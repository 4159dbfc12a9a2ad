import { localStorage } from './storage/localStorage'

const readStored = () => localStorage.get('viewerId') ?? ''

/** The viewer whose data is in the store. Persisted, so that the next launch knows whose data is in the storage. */
let viewerId = readStored()

export const getViewerId = () => viewerId

export function setViewerId(next: string) {
  viewerId = next
}

/** False if the viewer has changed in another browser tab, which this one may not know yet. */
export const isStoredFor = (id: string) => readStored() === id
