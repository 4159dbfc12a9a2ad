import { useEffect, useRef, useState } from 'react'
import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { getLaunchLink } from '@/platform/links/links'
import { useAppSelector } from '@/state/hooks'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { finalizeOnboarding } from './finalizeOnboarding'

type Decision = { onboardingIsLoading: boolean; shouldShowOnboarding?: boolean }

/**
 * Decides whether this launch shows onboarding. It is skipped if a link has opened the app, or if onboarding was
 * completed before.
 */
export function useOnboardingInit(): Decision {
  const didOpenFromLink = useAppSelector((state) => state.session.didOpenAppFromDeeplink)
  const didComplete = useAppSelector((state) => state.onboarding.didCompleteOnboarding)
  const [decision, setDecision] = useState<Decision>({ onboardingIsLoading: true })
  const isFinalized = useRef(false)

  useEffect(() => trackInfo('onboarding_flow-started-hook-calculations'), [])

  useEffect(() => {
    let isOutdated = false
    const decide = (shouldShowOnboarding: boolean) =>
      setDecision({ onboardingIsLoading: false, shouldShowOnboarding })
    const skip = (event: string, payload?: object) => {
      decide(false)
      // Finalizing onboarding changes `didComplete`, which runs this effect again. Don't finalize it a second time.
      if (didComplete && isFinalized.current) return
      isFinalized.current = true
      void store.dispatch(finalizeOnboarding())
      trackInfo(event, payload)
    }

    const run = async () => {
      if (didOpenFromLink) return skip('onboarding_flow-finalizing-because-deeplink')
      const launchLink = await getLaunchLink()
      if (isOutdated) return
      if (launchLink) {
        const initialUrl = sanitizeUrlForLogging(launchLink)
        return skip('onboarding_flow-finalizing-because-cold-start-deeplink', { initialUrl })
      }
      const didCompleteBefore = await secureStorage.get('didCompleteOnboarding')
      if (!isOutdated) decide(!didComplete && !didCompleteBefore)
    }
    void run()
    return () => {
      isOutdated = true
    }
  }, [didOpenFromLink, didComplete])

  return decision
}
