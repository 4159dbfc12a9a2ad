/** Part of the storage keys of cached responses. They are deleted first if the browser's storage is full. */
export const CACHE_KEY = 'REACT_QUERY_OFFLINE_CACHE'
