import { AppState } from 'react-native'
import { createLateWriter } from '@/state/lateWriter'
import { QueueStorage } from './queueStorage'

const WRITE_DELAY_MS = 300

type QueueOptions<Item> = {
  /** The name of the queue in the storage. */
  key: string
  /** A compare function for `sort`, which puts the items with the highest priority first. */
  prioritySortFn: (first: Item, second: Item) => number
  idFn: (item: Item) => string
  /** Returns undefined if the stored value isn't a valid item. */
  deserializeFn: (stored: unknown) => Item | undefined
}

/** A persistent queue of unique items, ordered by priority. */
export class MMKVPriorityQueue<Item extends object> {
  /** True when the stored items have been loaded. */
  ready = false

  private items: Item[] = []
  private hasUnwrittenChanges = false
  private readonly changes = createLateWriter(() => this.write(), WRITE_DELAY_MS)
  private readonly storage: QueueStorage<Item>

  constructor(private readonly options: QueueOptions<Item>) {
    this.storage = new QueueStorage(options.key, options.deserializeFn)
    // Loaded asynchronously, because reading many stored events would delay the launch.
    setTimeout(() => this.load())
    AppState.addEventListener('change', (state) => {
      // Load the stored items again, because another browser tab may have sent and removed some in the meantime.
      if (state === 'active' && !this.hasUnwrittenChanges) this.mergeStored((stored) => stored)
    })
  }

  get size() {
    return this.items.length
  }

  getData(): readonly Item[] {
    return this.items
  }

  enqueue(item: Item) {
    let index = this.items.length
    while (index > 0 && this.options.prioritySortFn(this.items[index - 1] as Item, item) > 0) index--
    this.setData([...this.items.slice(0, index), item, ...this.items.slice(index)])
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
    this.changes.schedule()
  }

  private load() {
    if (this.ready) return
    this.ready = true
    this.mergeStored((stored) => [...this.items, ...stored].sort(this.options.prioritySortFn))
  }

  private mergeStored(merge: (stored: Item[]) => Item[]) {
    try {
      this.setData(merge(this.storage.read()), false)
    } catch (error) {
      console.error('Failed to read the stored queue', error)
    }
  }

  private write() {
    this.load()
    try {
      this.storage.write(this.items)
      this.hasUnwrittenChanges = false
    } catch (error) {
      console.error('Failed to store the queue', error)
    }
  }
}
