import type { Hardware } from './hardware.types'

/** A browser tells the memory in whole gigabytes, and of the disk its own share. */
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
