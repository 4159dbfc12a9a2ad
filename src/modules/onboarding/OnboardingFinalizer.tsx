import { useEffect } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { finalizeOnboarding } from './finalizeOnboarding'

/** Who follows a signed-out user on this device has seen the first run already. */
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
