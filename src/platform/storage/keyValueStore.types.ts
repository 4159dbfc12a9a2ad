/** A synchronous store for small values. */
export type KeyValueStore = {
  /** Throws if the value can't be stored, for example because the device has no free space. */
  set(key: string, value: boolean | number | string): void
  getBoolean(key: string): boolean | undefined
  getNumber(key: string): number | undefined
  getString(key: string): string | undefined
  remove(key: string): void
  getAllKeys(): string[]
  clearAll(): void
  /** Reports changes by other browser tabs. Undefined on phones. */
  onChangeElsewhere?(listener: (key: string) => void): void
}
