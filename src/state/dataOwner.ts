import { localStorage } from './storage/localStorage'

const readStoredId = () => localStorage.get('viewerId') ?? ''

/** The viewer whose data is in the store. Persisted, so that the next launch knows whose data is in the storage. */
let ownerId = readStoredId()

export const getDataOwnerId = () => ownerId

export function setDataOwnerId(id: string) {
  ownerId = id
}

/** False if the viewer has changed in another browser tab, which this one may not know yet. */
export const isStorageOwnedBy = (id: string) => readStoredId() === id
