import { useEffect, useState } from 'react'
import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { getLaunchLink } from '@/platform/links'
import { useAppDispatch, useAppSelector } from '@/state/hooks'
import { secureStorage } from '@/state/storage/secureStorage'
import { finalizeOnboarding } from './finalizeOnboarding'

type Decision = { onboardingIsLoading: boolean; shouldShowOnboarding?: boolean }

/** Whether this start shows the first-run flow: not to somebody who came by a link or has completed it. */
export function useOnboardingInit(): Decision {
  const dispatch = useAppDispatch()
  const didOpenFromLink = useAppSelector((state) => state.session.didOpenAppFromDeeplink)
  const didComplete = useAppSelector((state) => state.onboarding.didCompleteOnboarding)
  const [decision, setDecision] = useState<Decision>({ onboardingIsLoading: true })

  useEffect(() => trackInfo('onboarding_flow-started-hook-calculations'), [])

  useEffect(() => {
    let isOvertaken = false
    const decide = (shouldShowOnboarding: boolean) =>
      setDecision({ onboardingIsLoading: false, shouldShowOnboarding })
    const skip = () => {
      void dispatch(finalizeOnboarding())
      decide(false)
    }

    const run = async () => {
      if (didOpenFromLink) {
        skip()
        trackInfo('onboarding_flow-finalizing-because-deeplink')
        return
      }
      const launchLink = await getLaunchLink()
      if (isOvertaken) return
      if (launchLink) {
        skip()
        trackInfo('onboarding_flow-finalizing-because-cold-start-deeplink', {
          initialUrl: sanitizeUrlForLogging(launchLink),
        })
        return
      }
      const didCompleteBefore = await secureStorage.get('didCompleteOnboarding')
      if (!isOvertaken) decide(!didComplete && !didCompleteBefore)
    }
    void run()
    return () => {
      isOvertaken = true
    }
  }, [didOpenFromLink, didComplete, dispatch])

  return decision
}
