import { browserStorage } from './browserStorage'
import type { KeyValueStore } from './keyValueStore.types'

/** Opens the store with this id. Each store has its own keys. */
export function createKeyValueStore(id: string): KeyValueStore {
  const prefix = `${id}:`

  /** Browsers only store strings, so each value is stored with its type, such as "number:7". */
  const read = (key: string, type: 'boolean' | 'number' | 'string') => {
    const stored = browserStorage.getItem(prefix + key)
    return stored?.startsWith(`${type}:`) ? stored.slice(type.length + 1) : undefined
  }

  const getAllKeys = () =>
    browserStorage
      .keys()
      .filter((key) => key.startsWith(prefix))
      .map((key) => key.slice(prefix.length))

  return {
    set: (key, value) => browserStorage.setItem(prefix + key, `${typeof value}:${value}`),
    getBoolean: (key) => {
      const text = read(key, 'boolean')
      return text === undefined ? undefined : text === 'true'
    },
    getNumber: (key) => {
      const text = read(key, 'number')
      return text === undefined ? undefined : Number(text)
    },
    getString: (key) => read(key, 'string'),
    remove: (key) => browserStorage.removeItem(prefix + key),
    getAllKeys,
    clearAll: () => {
      for (const key of getAllKeys()) browserStorage.removeItem(prefix + key)
    },
    onChangeElsewhere: (listener) =>
      window.addEventListener('storage', ({ key }) => {
        if (key?.startsWith(prefix)) listener(key.slice(prefix.length))
      }),
  }
}
