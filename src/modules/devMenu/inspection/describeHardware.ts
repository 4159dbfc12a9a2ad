import type { Hardware } from '@/platform/device/hardware.types'

const MEGABYTE = 2 ** 20
const GIGABYTE = 2 ** 30

const toGigabytes = (bytes: number) => `${(bytes / GIGABYTE).toFixed(2)} GB`
const toMegabytes = (bytes: number) => `${(bytes / MEGABYTE).toFixed(0)} MB`
const toShare = (part: number, whole: number) => `${((100 * part) / whole).toFixed(1)}%`

/** Returns a title and a value for each property. The value is undefined if the device doesn't report it. */
export function describeHardware({ totalMemory, usedMemory, totalDisk, freeDisk }: Hardware) {
  const usedDisk = totalDisk && freeDisk !== undefined ? totalDisk - freeDisk : undefined
  return [
    { title: 'Total Memory', value: totalMemory && toGigabytes(totalMemory) },
    {
      title: 'Used Memory',
      value:
        totalMemory &&
        usedMemory &&
        [toGigabytes(usedMemory), toMegabytes(usedMemory), toShare(usedMemory, totalMemory)].join(' | '),
    },
    { title: 'Total Disk Space', value: totalDisk && toGigabytes(totalDisk) },
    {
      title: 'Used Disk Space',
      value:
        totalDisk &&
        usedDisk !== undefined &&
        [toGigabytes(usedDisk), toShare(usedDisk, totalDisk)].join(' | '),
    },
  ].map(({ title, value }) => ({ title, value: value || undefined }))
}
