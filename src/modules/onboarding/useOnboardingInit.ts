import { useEffect, useRef, useState } from 'react'
import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { getLaunchLink } from '@/platform/links/links'
import { useAppSelector } from '@/state/hooks'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { finalizeOnboarding } from './finalizeOnboarding'

/** If a link has opened the app, returns the name and payload of the event that reports this. */
async function getLinkEvent(didOpenFromLink: boolean): Promise<[string, object?] | undefined> {
  if (didOpenFromLink) return ['onboarding_flow-finalizing-because-deeplink']
  const launchLink = await getLaunchLink()
  if (!launchLink) return undefined
  const initialUrl = sanitizeUrlForLogging(launchLink)
  return ['onboarding_flow-finalizing-because-cold-start-deeplink', { initialUrl }]
}

/**
 * Decides whether this launch shows onboarding. It is skipped if a link has opened the app, or if onboarding was
 * completed before.
 */
export function useOnboardingInit() {
  const didOpenFromLink = useAppSelector((state) => state.session.didOpenAppFromDeeplink)
  const didComplete = useAppSelector((state) => state.onboarding.didCompleteOnboarding)
  const [shouldShowOnboarding, setShouldShowOnboarding] = useState<boolean>()
  const isFinalized = useRef(false)

  useEffect(() => trackInfo('onboarding_flow-started-hook-calculations'), [])

  useEffect(() => {
    let isOutdated = false
    async function decide() {
      const linkEvent = await getLinkEvent(didOpenFromLink)
      const isDue = !linkEvent && !didComplete && !(await secureStorage.get('didCompleteOnboarding'))
      if (isOutdated) return
      setShouldShowOnboarding(isDue)
      // Finalizing onboarding changes `didComplete`, which runs this effect again. Don't finalize it a second time.
      if (!linkEvent || (didComplete && isFinalized.current)) return
      isFinalized.current = true
      void store.dispatch(finalizeOnboarding())
      trackInfo(...linkEvent)
    }
    void decide()
    return () => {
      isOutdated = true
    }
  }, [didOpenFromLink, didComplete])

  return { onboardingIsLoading: shouldShowOnboarding === undefined, shouldShowOnboarding }
}
