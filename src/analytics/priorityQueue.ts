import { AppState } from 'react-native'
import { createLateWriter } from '@/state/lateWriter'
import { QueueStorage } from './queueStorage'

const WRITE_DELAY = 300

type QueueOptions<Item> = {
  /** Names the stored copy. */
  key: string
  /** Greater than zero when the first item belongs behind the second. */
  prioritySortFn: (first: Item, second: Item) => number
  idFn: (item: Item) => string
  /** Reads a stored item, or gives nothing when it is none. */
  deserializeFn: (stored: unknown) => Item | undefined
}

/** Items in order of priority, each held once, which survive the app's end. */
export class MMKVPriorityQueue<Item extends object> {
  /** The items of earlier runs have been loaded. */
  ready = false

  private items: Item[] = []
  private hasUnwrittenChanges = false
  private readonly changes = createLateWriter(() => this.write(), WRITE_DELAY)
  private readonly storage: QueueStorage<Item>

  constructor(private readonly options: QueueOptions<Item>) {
    this.storage = new QueueStorage(options.key, options.deserializeFn)
    // Later, as reading many events would hold up the start.
    setTimeout(() => this.load())
    AppState.addEventListener('change', (state) => {
      // Another window of the browser may have sent the items since.
      if (state === 'active' && !this.hasUnwrittenChanges) this.takeStored((stored) => stored)
    })
  }

  get size() {
    return this.items.length
  }

  getData(): readonly Item[] {
    return this.items
  }

  enqueue(item: Item) {
    let place = this.items.length
    while (place > 0 && this.options.prioritySortFn(this.items[place - 1] as Item, item) > 0) place--
    this.setData([...this.items.slice(0, place), item, ...this.items.slice(place)])
    return this
  }

  peek = () => this.items[0]
  peekMany = (count: number) => this.items.slice(0, count)
  peekWith = (test: (item: Item) => boolean) => this.items.find(test)
  peekManyWith = (test: (item: Item) => boolean, count: number) => this.items.filter(test).slice(0, count)

  dequeue = () => this.dequeueMany(1)[0]
  dequeueMany = (count: number) => this.dequeueManyWith(() => true, count)
  dequeueWith = (test: (item: Item) => boolean) => this.dequeueManyWith(test, 1)[0]

  dequeueManyWith(test: (item: Item) => boolean, count = Number.POSITIVE_INFINITY) {
    const taken = new Set(this.peekManyWith(test, count))
    if (taken.size > 0) this.setData(this.items.filter((item) => !taken.has(item)))
    return [...taken]
  }

  clear() {
    this.setData([])
  }

  private setData(items: Item[], write = true) {
    const ids = new Set<string>()
    this.items = items.filter((item) => {
      const id = this.options.idFn(item)
      return !ids.has(id) && ids.add(id)
    })
    if (!write) return
    this.hasUnwrittenChanges = true
    this.changes.call()
  }

  private load() {
    if (this.ready) return
    this.ready = true
    this.takeStored((stored) => [...this.items, ...stored].sort(this.options.prioritySortFn))
  }

  private takeStored(merge: (stored: Item[]) => Item[]) {
    try {
      this.setData(merge(this.storage.read()), false)
    } catch (error) {
      console.error('Stored queue not readable', error)
    }
  }

  private write() {
    this.load()
    try {
      this.storage.write(this.items)
      this.hasUnwrittenChanges = false
    } catch (error) {
      console.error('Queue not stored', error)
    }
  }
}
