import { useEffect } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { finalizeOnboarding } from './finalizeOnboarding'

/**
 * Marks onboarding as completed for the new anonymous viewer after a sign-out, because this device has already shown
 * it.
 */
export function OnboardingFinalizer() {
  useEffect(() => {
    if (store.getState().onboarding.didCompleteOnboarding) return
    if (!localStorage.get('shouldFinalizeOnboardingForNewUser')) return
    trackInfo('onboarding-auto_finalize-triggered')
    void store.dispatch(finalizeOnboarding())
    localStorage.save('shouldFinalizeOnboardingForNewUser', false)
  }, [])

  return null
}
