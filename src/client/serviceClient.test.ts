import { cachedDeviceInfo } from './cachedDeviceInfo'
import { resumeRequests } from './requestingViewer'

test("does not send the device's name, even if it was read before the first request", async () => {
  cachedDeviceInfo.deviceName = "Anna's iPhone"
  window.fetch = jest.fn().mockResolvedValue(Response.json({ featureFlags: {} }))
  resumeRequests()
  const { api }: typeof import('./serviceClient') = require('./serviceClient')
  await api.v1.featureFlags.getFeatureFlags.query({ query: { deviceId: 'device' } })
  const headers = expect.objectContaining({ 'device-name': 'unknown' })
  expect(window.fetch).toHaveBeenCalledWith(expect.anything(), expect.objectContaining({ headers }))
})
