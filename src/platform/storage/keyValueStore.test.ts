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
