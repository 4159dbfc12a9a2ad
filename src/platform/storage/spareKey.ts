/** Is part of each key whose value the app can ask for again: on a full device it gives way to what it can't. */
export const SPARE_KEY = 'REACT_QUERY_OFFLINE_CACHE'
