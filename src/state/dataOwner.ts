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

/** Returns whether the persisted data belongs to this viewer. Another browser tab may have signed in another one. */
export const isStorageOwnedBy = (id: string) => readStoredId() === id
