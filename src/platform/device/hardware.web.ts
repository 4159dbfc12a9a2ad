import type { Hardware } from './hardware.types'

/** Browsers round the size of the memory, and only report the part of the disk that this web site may use. */
export async function readHardware(): Promise<Hardware> {
  const { deviceMemory, storage } = navigator as Navigator & { deviceMemory?: number }
  const { quota, usage = 0 } = (await storage?.estimate()) ?? {}
  return {
    totalMemory: deviceMemory && deviceMemory * 2 ** 30,
    usedMemory: performance.memory?.usedJSHeapSize,
    totalDisk: quota,
    freeDisk: quota && quota - usage,
  }
}
