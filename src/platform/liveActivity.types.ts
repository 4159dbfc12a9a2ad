/** The app's own native half, which draws on the lock screen; each call may fail with a message. */
export interface ActivityBridge {
  /** Those that run, each with its parameters as JSON. */
  listOfActivities(): Promise<{ id: string; data: string }[]>
  start(params: string): Promise<{ id?: string; isSuccess?: boolean } | undefined>
  update(id: string, params: string, useAlert: 'yes' | 'no'): Promise<unknown>
  stop(id: string): Promise<unknown>
  /** The path is one that the native half can read. */
  saveImageToSharedGroup(url: string): Promise<{ path?: string } | undefined>
  /** From 0 to 1. */
  getScreenBrightness(): Promise<{ isSuccess: boolean; brightness?: number }>
}
