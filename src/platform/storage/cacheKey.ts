/** Part of the keys of all cached responses. If the browser's storage is full, the app deletes these responses. */
export const CACHE_KEY = 'REACT_QUERY_OFFLINE_CACHE'
