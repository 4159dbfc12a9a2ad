import { totalMemory } from 'expo-device'
import { Paths } from 'expo-file-system'
import type { Hardware } from './hardware.types'

export const readHardware = async (): Promise<Hardware> => ({
  totalMemory: totalMemory ?? undefined,
  usedMemory: performance.memory?.usedJSHeapSize,
  totalDisk: Paths.totalDiskSpace,
  freeDisk: Paths.availableDiskSpace,
})
