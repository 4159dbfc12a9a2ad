import { AppState, type AppStateStatus } from 'react-native'
import { createKeyValueStore } from '@/platform/storage/keyValueStore'
import { MMKVPriorityQueue } from './priorityQueue'

type Item = { id: string; level: number; text?: string }

const KEY = 'queue'
const stored = createKeyValueStore(`${KEY}-storage`)
const item = (id: string, level = 2, text?: string): Item => ({ id, level, text })
const idsOf = (items: readonly Item[]) => items.map(({ id }) => id).join('')
const storedIds = () => idsOf(JSON.parse(stored.getString(KEY) ?? '[]'))

let changeAppState: (state: AppStateStatus) => void

function openQueue() {
  const listeners: (typeof changeAppState)[] = []
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    listeners.push(listener as typeof changeAppState)
    return { remove() {} }
  })
  const current = jest.spyOn(AppState, 'currentState', 'get').mockReturnValue('active')
  changeAppState = (state) => {
    current.mockReturnValue(state)
    for (const listener of listeners) listener(state)
  }
  return new MMKVPriorityQueue<Item>({
    key: KEY,
    prioritySortFn: (first, second) => second.level - first.level,
    idFn: ({ id }) => id,
    deserializeFn: (value) => ((value as Item).id ? (value as Item) : undefined),
  })
}

function openLoadedQueue(items: Item[] = []) {
  const queue = openQueue()
  jest.advanceTimersByTime(0)
  for (const one of items) queue.enqueue(one)
  return queue
}

beforeEach(() => {
  window.localStorage.clear()
  jest.useFakeTimers()
})
afterEach(() => jest.useRealTimers())

it.each([
  ['items of the same level in their original order', [item('a'), item('b'), item('c')], 'abc'],
  ['items of a higher level first', [item('a'), item('b'), item('c', 5), item('d')], 'cabd'],
  ['the first of two items with the same id', [item('a'), item('b'), item('b')], 'ab'],
  [
    'the second of two items with the same id if its level is higher',
    [item('a'), item('b'), item('b', 3)],
    'ba',
  ],
])('keeps %s', (_, items, expected) => {
  expect(idsOf(openLoadedQueue(items).getData())).toBe(expected)
})

it('returns and removes the items that pass a test', () => {
  const queue = openLoadedQueue([item('a'), item('x'), item('b'), item('c'), item('y')])
  const isLate = ({ id }: Item) => id >= 'x'
  expect(idsOf(queue.peekManyWith(isLate, 3))).toBe('xy')
  expect(idsOf(queue.peekMany(2))).toBe('ax')
  expect(queue.size).toBe(5)
  expect(idsOf(queue.dequeueManyWith(isLate))).toBe('xy')
  expect(queue.dequeue()?.id).toBe('a')
  expect(idsOf(queue.getData())).toBe('bc')
})

it('writes several changes together', () => {
  const write = jest.spyOn(Storage.prototype, 'setItem')
  const queue = openLoadedQueue()
  for (const id of 'abcdefghij') {
    queue.enqueue(item(id))
    jest.advanceTimersByTime(10)
  }
  expect(write).not.toHaveBeenCalled()
  jest.advanceTimersByTime(200)
  expect(write).toHaveBeenCalledTimes(1)
  expect(storedIds()).toBe('abcdefghij')
})

it.each([
  ['no stored queue', undefined, 'n'],
  ['stored items', JSON.stringify([item('a', 5), item('b')]), 'anb'],
  ['stored items and ignores invalid ones', JSON.stringify([item('a'), { strange: true }, item('b')]), 'nab'],
  ['an object instead of a list', '{}', 'n'],
  ['invalid JSON', '[{"id"', 'n'],
])('loads %s without losing new items', (_, text, expected) => {
  if (text) stored.set(KEY, text)
  jest.spyOn(console, 'error').mockImplementation()
  const queue = openQueue()
  queue.enqueue(item('n'))
  expect(queue.ready).toBe(false)
  jest.advanceTimersByTime(0)
  expect(queue.ready).toBe(true)
  expect(idsOf(queue.getData())).toBe(expected)
})

describe('when the app goes to the background and returns', () => {
  it('writes changes immediately', () => {
    const queue = openLoadedQueue([item('a')])
    changeAppState('background')
    expect(storedIds()).toBe('a')
    queue.enqueue(item('b'))
    expect(storedIds()).toBe('ab')
  })

  it('keeps the stored items if they were not loaded yet', () => {
    stored.set(KEY, JSON.stringify([item('a')]))
    const queue = openQueue()
    queue.enqueue(item('n'))
    changeAppState('background')
    expect(storedIds()).toBe('na')
  })

  it('keeps an item that could not be stored', () => {
    const queue = openLoadedQueue([item('a')])
    changeAppState('background')
    jest.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new Error('full')
    })
    jest.spyOn(console, 'error').mockImplementation()
    queue.enqueue(item('visit', 5))
    changeAppState('active')
    expect(queue.peek()?.id).toBe('visit')
  })

  it('loads what another tab has stored, if its own items have not changed', () => {
    const queue = openLoadedQueue([item('a'), item('b')])
    changeAppState('background')
    stored.set(KEY, JSON.stringify([item('b')]))
    changeAppState('active')
    expect(idsOf(queue.getData())).toBe('b')
  })
})

it('stores at most 2,000,000 bytes, starting with the first items', () => {
  const euros = (count: number) => '€'.repeat(count)
  openLoadedQueue([item('a', 5, euros(400_000)), item('b', 4, euros(300_000)), item('c', 3)])
  jest.advanceTimersByTime(300)
  expect(storedIds()).toBe('ac')
})

it('stores the other items if one cannot be serialized', () => {
  const cyclic: Item & { self?: object } = item('a')
  cyclic.self = cyclic
  openLoadedQueue([cyclic, item('b')])
  jest.advanceTimersByTime(300)
  expect(storedIds()).toBe('b')
})
