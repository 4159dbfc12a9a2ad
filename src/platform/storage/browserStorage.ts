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
    // Some embedded browsers give null here instead of throwing.
    if (!storage) return createMemoryStorage()
    return {
      getItem: (key) => storage.getItem(key),
      setItem: (key, value) => storage.setItem(key, value),
      removeItem: (key) => storage.removeItem(key),
      keys: () => Object.keys(storage),
    }
  } catch {
    return createMemoryStorage()
  }
}

/**
 * The page's own storage for the browser twins, which share it by prefixes of their keys. Where the browser
 * refuses it, values last as long as the page.
 */
export const browserStorage = openBrowserStorage('localStorage')

/** The same for what ends with the browser's tab. */
export const tabStorage = openBrowserStorage('sessionStorage')
