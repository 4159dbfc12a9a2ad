/** Texts that only this app can read and that survive the wiping of its other data. Each call may fail. */
export type SecureStore = {
  getItem(key: string): Promise<string | null>
  /** A secret is never written where the platform has no protected place for it. */
  setItem(key: string, value: string, options: { isSecret: boolean }): Promise<void>
  removeItem(key: string): Promise<void>
}
