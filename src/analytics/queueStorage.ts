import { createKeyValueStore } from '@/platform/storage/keyValueStore'

const MAX_STORED_BYTES = 2_000_000

const byteLength = (text: string) => new TextEncoder().encode(text).length

/** Writes and reads the items of one queue as one text, in a key-value store of their own. */
export class QueueStorage<Item extends object> {
  private readonly store
  /** Items never change, so each is turned into text once, however often the queue is written. */
  private readonly texts = new WeakMap<Item, { text: string; bytes: number }>()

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
    if (!Array.isArray(stored)) throw new TypeError(`The stored queue ${this.key} is no list`)
    return stored.map(this.deserializeFn).filter((item) => item !== undefined)
  }

  /** Leaves out what doesn't fit, from the end of the queue, and what can't be written. */
  private stringifyArrayToMaxByteLength(items: readonly Item[]) {
    const texts: string[] = []
    let bytes = '[]'.length
    for (const item of items) {
      const written = this.toText(item)
      if (!written || bytes + written.bytes > MAX_STORED_BYTES) continue
      texts.push(written.text)
      bytes += written.bytes
    }
    return `[${texts.join(',')}]`
  }

  private toText(item: Item) {
    const known = this.texts.get(item)
    if (known) return known
    try {
      const text = JSON.stringify(item)
      const written = { text, bytes: byteLength(text) + ','.length }
      this.texts.set(item, written)
      return written
    } catch {
      return undefined
    }
  }
}
