/** The keys of cached responses contain this string. If the browser's storage is full, they are deleted first. */
export const CACHE_KEY = 'REACT_QUERY_OFFLINE_CACHE'
