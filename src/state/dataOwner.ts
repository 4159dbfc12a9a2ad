import { localStorage } from './storage/localStorage'

const readStorageOwnerId = () => localStorage.get('viewerId') ?? ''

let ownerId = readStorageOwnerId()

/** Returns the id of the viewer to whom the data in the store belongs. */
export const getDataOwnerId = () => ownerId

export function setDataOwnerId(id: string) {
  ownerId = id
}

/** False if another browser tab has signed in another viewer, and stored their data. */
export const isStorageOfDataOwner = () => readStorageOwnerId() === ownerId

export const releaseStorage = () => localStorage.remove('viewerId')
export const claimStorage = () => localStorage.save('viewerId', ownerId)
