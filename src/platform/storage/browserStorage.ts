import { CACHE_KEY } from './cacheKey'

type BrowserStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> & { keys(): string[] }

function createMemoryStorage(): BrowserStorage {
  const items = new Map<string, string>()
  return {
    getItem: (key) => items.get(key) ?? null,
    setItem: (key, value) => void items.set(key, value),
    removeItem: (key) => void items.delete(key),
    keys: () => [...items.keys()],
  }
}

function findOldestResponse(storage: Storage) {
  const responses = Object.keys(storage)
    .filter((key) => key.includes(CACHE_KEY))
    .map((key) => ({ key, time: Number(storage.getItem(key)?.match(/"dataUpdatedAt":(\d+)/)?.[1] ?? 0) }))
  return responses.sort((a, b) => a.time - b.time)[0]?.key
}

/**
 * If the storage is full, removes cached responses until there is room, because the app can load them again. The oldest
 * go first, because the viewer may need the latest, such as the current playlist, after a restart without a connection.
 */
function setItem(storage: Storage, key: string, value: string) {
  try {
    storage.setItem(key, value)
  } catch (error) {
    const oldest = key.includes(CACHE_KEY) ? undefined : findOldestResponse(storage)
    if (!oldest) throw error
    storage.removeItem(oldest)
    setItem(storage, key, value)
  }
}

function openBrowserStorage(name: 'localStorage' | 'sessionStorage'): BrowserStorage {
  try {
    const storage = window[name]
    // Some embedded browsers return null instead of throwing.
    if (!storage) return createMemoryStorage()
    return {
      getItem: (key) => storage.getItem(key),
      setItem: (key, value) => setItem(storage, key, value),
      removeItem: (key) => storage.removeItem(key),
      keys: () => Object.keys(storage),
    }
  } catch {
    return createMemoryStorage()
  }
}

/** For values that stay when the browser is closed. If the browser blocks its storage, they are kept in memory. */
export const browserStorage = openBrowserStorage('localStorage')

/** For values that are removed when the browser tab is closed. */
export const tabStorage = openBrowserStorage('sessionStorage')
