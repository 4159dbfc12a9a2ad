/** Sizes in bytes, undefined if the device doesn't report them. */
export interface Hardware {
  totalMemory?: number
  /** Memory of the JavaScript engine. */
  usedMemory?: number
  totalDisk?: number
  freeDisk?: number
}

declare global {
  interface Performance {
    /** Only some engines have it. */
    memory?: { usedJSHeapSize?: number }
  }
}
