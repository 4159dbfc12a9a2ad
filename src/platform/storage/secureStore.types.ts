/** Strings that only this app can read. On iOS they even survive a reinstall. All methods can reject. */
export type SecureStore = {
  getItem(key: string): Promise<string | null>
  /** A secret is only stored encrypted. If the platform can't encrypt it, it is kept in memory. */
  setItem(key: string, value: string, options: { isSecret: boolean }): Promise<void>
  removeItem(key: string): Promise<void>
}
