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

function openBrowserStorage(name: 'localStorage' | 'sessionStorage'): BrowserStorage {
  try {
    const storage = window[name]
    // Some embedded browsers return null instead of throwing.
    if (!storage) return createMemoryStorage()
    return {
      getItem: (key) => storage.getItem(key),
      setItem(key, value) {
        try {
          storage.setItem(key, value)
        } catch (error) {
          if (key.includes(CACHE_KEY)) throw error
          // The storage is full: remove all cached responses, because the app can load them again.
          for (const name of Object.keys(storage)) if (name.includes(CACHE_KEY)) storage.removeItem(name)
          storage.setItem(key, value)
        }
      },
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
