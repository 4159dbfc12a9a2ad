/** In bytes; absent where the device doesn't tell. */
export interface Hardware {
  totalMemory?: number
  /** By the app's own script. */
  usedMemory?: number
  totalDisk?: number
  freeDisk?: number
}

declare global {
  interface Performance {
    /** Not every engine has it. */
    memory?: { usedJSHeapSize?: number }
  }
}
