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

it('removes cached responses, but nothing else, if a full storage has no room for a value', () => {
  const store = createKeyValueStore('full')
  const cached = `${CACHE_KEY}:playlist`
  store.set('language', 'pl')
  store.set(cached, 'long')
  const { setItem } = Storage.prototype
  jest.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (store.getString(cached)) throw new DOMException('full', 'QuotaExceededError')
    setItem.call(this, key, value)
  })
  expect(() => store.set(`${CACHE_KEY}:shelves`, 'long')).toThrow('full')
  expect(store.getString(cached)).toBe('long')
  store.set('progress', 7)
  expect([store.getNumber('progress'), store.getAllKeys()]).toEqual([7, ['language', 'progress']])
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
