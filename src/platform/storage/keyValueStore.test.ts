import { CACHE_KEY } from './cacheKey'
import { createKeyValueStore } from './keyValueStore'

it('clears only its own keys', () => {
  window.localStorage.setItem('device-id', 'd1')
  const one = createKeyValueStore('one')
  const other = createKeyValueStore('one more')
  one.set('key', 'text')
  one.set('second', 2)
  other.set('key', true)

  one.clearAll()
  expect([one.getString('key'), one.getNumber('second')]).toEqual([undefined, undefined])
  expect(other.getBoolean('key')).toBe(true)
  expect(window.localStorage.getItem('device-id')).toBe('d1')
})

it('removes the oldest cached responses until a value fits into the full storage', () => {
  const store = createKeyValueStore('full')
  store.set('language', 'text')
  for (const [name, dataUpdatedAt] of Object.entries({ shelves: 1001, playlist: 1002, details: 999 })) {
    store.set(`${CACHE_KEY}:${name}`, JSON.stringify({ state: { data: {}, dataUpdatedAt } }))
  }
  const { setItem } = Storage.prototype
  jest.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (store.getAllKeys().length > 2) throw new DOMException('full', 'QuotaExceededError')
    setItem.call(this, key, value)
  })
  expect(() => store.set(`${CACHE_KEY}:new`, 'text')).toThrow('full')
  expect(store.getAllKeys()).toHaveLength(4)

  store.set('progress', 7)
  expect(store.getNumber('progress')).toBe(7)
  expect(store.getAllKeys().sort()).toEqual([`${CACHE_KEY}:playlist`, 'language', 'progress'])
})

it('keeps values in memory if the browser blocks its storage', () => {
  jest.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
    throw new DOMException('refused', 'SecurityError')
  })
  jest.isolateModules(() => {
    const store = (require('./keyValueStore') as typeof import('./keyValueStore')).createKeyValueStore(
      'refused',
    )
    store.set('key', 'text')
    expect(store.getString('key')).toBe('text')
    store.clearAll()
    expect(store.getString('key')).toBeUndefined()
  })
})
