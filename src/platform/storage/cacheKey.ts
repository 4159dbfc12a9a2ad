/** All cached responses have this text in their storage key. If the storage is full, the app deletes them. */
export const CACHE_KEY = 'REACT_QUERY_OFFLINE_CACHE'
