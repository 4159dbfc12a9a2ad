/** Strings that only this app can read. On iOS they even survive a reinstall. All methods can reject. */
export type SecureStore = {
  getItem(key: string): Promise<string | null>
  /** Secrets are encrypted before they are stored. If a browser can't encrypt a secret, it is only kept in memory. */
  setItem(key: string, value: string, options: { isSecret: boolean }): Promise<void>
  removeItem(key: string): Promise<void>
}
