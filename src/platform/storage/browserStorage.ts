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

/** If the storage is full, removes cached responses until there is room, because the app can load them again. */
function setItem(storage: Storage, key: string, value: string) {
  try {
    storage.setItem(key, value)
  } catch (error) {
    const cached = Object.keys(storage).find((name) => name.includes(CACHE_KEY))
    if (!cached || key.includes(CACHE_KEY)) throw error
    storage.removeItem(cached)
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
