/** Small typed values on the device, read and written at once. */
export type KeyValueStore = {
  /** Throws when the value cannot be kept, for example because the device is full. */
  set(key: string, value: boolean | number | string): void
  getBoolean(key: string): boolean | undefined
  getNumber(key: string): number | undefined
  getString(key: string): string | undefined
  remove(key: string): void
  getAllKeys(): string[]
  clearAll(): void
  /** Only a browser runs the app several times at once. */
  onChangeElsewhere?(listener: (key: string) => void): void
}
