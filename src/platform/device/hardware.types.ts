/** Sizes in bytes, undefined if the device doesn't report them. */
export interface Hardware {
  totalMemory?: number
  /** Memory that the JavaScript engine uses. */
  usedMemory?: number
  totalDisk?: number
  freeDisk?: number
}

declare global {
  interface Performance {
    /** Only some JavaScript engines have this property. */
    memory?: { usedJSHeapSize?: number }
  }
}
