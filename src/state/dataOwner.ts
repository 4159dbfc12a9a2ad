import { localStorage } from './storage/localStorage'

const readStoredId = () => localStorage.get('viewerId') ?? ''

/**
 * The id of the viewer to whom the data in the store belongs. Also stored on the device, so that the next launch knows
 * to whom the persisted data belongs.
 */
let ownerId = readStoredId()

export const getDataOwnerId = () => ownerId

export function setDataOwnerId(id: string) {
  ownerId = id
}

/** Returns false if another browser tab has signed in a different viewer and stored their data. */
export const isStorageOwnedBy = (id: string) => readStoredId() === id
