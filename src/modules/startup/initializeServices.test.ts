import { trackingService } from '@/analytics/trackingService'
import { setAdData } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { initializeUserDependentServices } from './initializeServices'

test('does not send an advertising id that was deleted after the launch', async () => {
  window.fetch = jest.fn().mockRejectedValue(new TypeError('Network request failed'))
  for (const adId of ['ad', '']) {
    store.dispatch(setAdData({ adId, platformAdId: 'unknown' }))
    await initializeUserDependentServices({ userId: 'anna', language: 'en' })
    expect(trackingService.metadata.adid).toBe(adId)
  }
})
