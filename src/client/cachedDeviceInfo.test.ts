import * as device from '@/platform/device/device'
import { browserStorage } from '@/platform/storage/browserStorage'
import { createKeyValueStore } from '@/platform/storage/keyValueStore'
import { reportError } from '@/state/reportError'
import { CachedDeviceInfo, cachedDeviceInfo } from './cachedDeviceInfo'

jest.mock('@/state/reportError')

test('reads the device name only once', async () => {
  const read = jest.spyOn(device, 'readDeviceName').mockResolvedValue('Ada’s phone')
  const info = new CachedDeviceInfo()
  expect(info.getDeviceInfo().deviceName).toBe('unknown')
  await info.init()
  await info.init()
  expect(info.getDeviceInfo().deviceName).toBe('Ada’s phone')
  expect(read).toHaveBeenCalledTimes(1)
})

test('reports a failure to read the device name, and tries again on the next call', async () => {
  const error = new Error('no name')
  jest.spyOn(device, 'readDeviceName').mockRejectedValueOnce(error).mockResolvedValueOnce('Tablet')
  const info = new CachedDeviceInfo()
  await info.init()
  expect(info.deviceName).toBe('unknown')
  expect(reportError).toHaveBeenCalledWith(expect.objectContaining({ error }))
  await info.init()
  expect(info.deviceName).toBe('Tablet')
})

test('uses the current time zone in the tracking metadata', () => {
  const offset = jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-120)
  expect(cachedDeviceInfo.mapDeviceInfoToTrackingMetadata().timezoneOffset).toBe(-120)
  offset.mockReturnValue(300)
  expect(cachedDeviceInfo.mapDeviceInfoToTrackingMetadata().timezoneOffset).toBe(300)
})

test('returns all device properties as strings', () => {
  for (const fact of Object.values(cachedDeviceInfo.getDeviceInfo())) expect(typeof fact).toBe('string')
  expect(cachedDeviceInfo.isTablet).toBe('false')
})

test('keeps the device id of a browser when a key-value store is cleared', () => {
  createKeyValueStore('anything').clearAll()
  expect(browserStorage.getItem('deviceId')).toBe(cachedDeviceInfo.deviceId)
  jest.isolateModules(() => {
    const reloaded = jest.requireActual<typeof device>('@/platform/device/device')
    expect(reloaded.device.id).toBe(cachedDeviceInfo.deviceId)
  })
})
