import { createKeyValueStore } from '@/platform/storage/keyValueStore'

const MAX_STORED_BYTES = 2_000_000

const byteLength = (text: string) => new TextEncoder().encode(text).length

/** Stores the items of a queue as one JSON string, in a separate key-value store. */
export class QueueStorage<Item extends object> {
  private readonly store
  /** Caches the JSON of each item, because items never change but the queue is written often. */
  private readonly serialized = new WeakMap<Item, { text: string; bytes: number }>()

  constructor(
    private readonly key: string,
    private readonly deserializeFn: (stored: unknown) => Item | undefined,
  ) {
    this.store = createKeyValueStore(`${key}-storage`)
  }

  write(items: readonly Item[]) {
    this.store.set(this.key, this.stringifyArrayToMaxByteLength(items))
  }

  read(): Item[] {
    const stored: unknown = JSON.parse(this.store.getString(this.key) ?? '[]')
    if (!Array.isArray(stored)) throw new TypeError(`The stored queue ${this.key} is not a list`)
    return stored.map(this.deserializeFn).filter((item) => item !== undefined)
  }

  /** Leaves out items that can't be serialized, or that would exceed `MAX_STORED_BYTES`. */
  private stringifyArrayToMaxByteLength(items: readonly Item[]) {
    const texts: string[] = []
    let bytes = '[]'.length
    for (const item of items) {
      const json = this.serialize(item)
      if (!json || bytes + json.bytes > MAX_STORED_BYTES) continue
      texts.push(json.text)
      bytes += json.bytes
    }
    return `[${texts.join(',')}]`
  }

  private serialize(item: Item) {
    const cached = this.serialized.get(item)
    if (cached) return cached
    try {
      const text = JSON.stringify(item)
      const json = { text, bytes: byteLength(text) + ','.length }
      this.serialized.set(item, json)
      return json
    } catch {
      return undefined
    }
  }
}
