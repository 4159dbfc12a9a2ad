import { createAsyncThunk } from '@reduxjs/toolkit'
import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { setOnboardingFinished } from '@/state/slices/onboardingSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'

async function saveToService(deviceId: string) {
  const { status } = await api.v3.user.finalizeOnboarding.mutate({
    body: { deviceId, didCompleteOnboarding: true },
  })
  if (status !== 201) throw new Error(`Finalising onboarding failed with status ${status}`)
}

/**
 * Marks onboarding as completed in the store, in the service, and in the secure storage, which survives a
 * reinstallation.
 */
export const finalizeOnboarding = createAsyncThunk(
  'onboarding/finalizeOnboarding',
  async (_: undefined, { dispatch, rejectWithValue }) => {
    const { deviceId } = cachedDeviceInfo
    dispatch(setOnboardingFinished())
    try {
      await Promise.all([secureStorage.save('didCompleteOnboarding', true), saveToService(deviceId)])
      localStorage.save('didCompleteOnboarding', true)
      return { status: 'success' as const }
    } catch (error) {
      trackInfo('onboarding-finalize_onboarding-error', { error, deviceId })
      return rejectWithValue({ status: 'error' as const, error: String(error) })
    }
  },
)
