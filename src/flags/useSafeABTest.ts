import { useCallback, useEffect, useRef } from 'react'
import { AppEventName } from '@/analytics/eventNames'
import { trackInfo } from '@/analytics/trackInfo'
import type { ABTestName, PayloadOf } from '@/contract/flagDefinitions'
import { type ABTestStatus, getABTestStatus } from './abTestStatus'
import { useFlagGroups } from './SafeUnleashProvider'
import { useSafeVariant } from './useSafeVariant'

type Options = {
  /** Whether to track the exposure automatically, as soon as the viewer takes part in the test. */
  shouldTrackExposure?: boolean
  skipIfAlreadyTracked?: boolean
}

type ABTest<Payload> = ABTestStatus<Payload> & {
  isDefault: boolean
  /** Call this when the viewer sees what the test changes. */
  trackExposure: (metadata?: object) => void
}

export function useSafeABTest<Name extends ABTestName>(
  name: Name,
  { shouldTrackExposure = false, skipIfAlreadyTracked = false }: Options = {},
): ABTest<PayloadOf<Name>> {
  const variant = useSafeVariant(name)
  const status = getABTestStatus(name, useFlagGroups(), () => variant)
  const { variantName } = status
  const takesPart = variantName !== 'disabled'

  const tracked = useRef(new Set<string>())
  const trackExposure = useCallback(
    (metadata?: object) => {
      if (!takesPart || (skipIfAlreadyTracked && tracked.current.has(name))) return
      trackInfo(AppEventName.UserExposedToABTest, { name, testVariant: variantName, ...metadata })
      tracked.current.add(name)
    },
    [name, variantName, takesPart, skipIfAlreadyTracked],
  )

  useEffect(() => {
    if (shouldTrackExposure) trackExposure()
  }, [shouldTrackExposure, trackExposure])

  return { ...status, isControl: status.isControl && !status.isDefault, trackExposure }
}
