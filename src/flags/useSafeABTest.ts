import { useCallback, useEffect, useRef } from 'react'
import { AppEventName } from '@/analytics/eventNames'
import { trackInfo } from '@/analytics/trackInfo'
import type { ABTestName, PayloadOf } from '@/contract/flagDefinitions'
import { type ABTestStatus, disabledABTest, isControlVariant, isDefaultVariant } from './abTestStatus'
import { isForcedUniversalControl } from './groups'
import { useFlagGroups } from './SafeUnleashProvider'
import { useSafeVariant } from './useSafeVariant'

type Options = {
  /** Tracks by itself that the viewer has met the test. */
  shouldTrackExposure?: boolean
  skipIfAlreadyTracked?: boolean
}

type ABTest<Payload> = ABTestStatus<Payload> & {
  isDefault: boolean
  /** To be called when the viewer meets what the test changes. */
  trackExposure: (metadata?: object) => void
}

export function useSafeABTest<Name extends ABTestName>(
  name: Name,
  { shouldTrackExposure = false, skipIfAlreadyTracked = false }: Options = {},
): ABTest<PayloadOf<Name>> {
  const { payload, variantName, isEnabled } = useSafeVariant(name)
  const groups = useFlagGroups()
  const isUniversalControl = isForcedUniversalControl() || (groups?.isUniversalControl ?? false)
  const isRenewalsHoldout = groups?.disabledByHoldout.includes(name) ?? false
  const isRunning = groups !== undefined && isEnabled && !isUniversalControl && !isRenewalsHoldout

  const tracked = useRef(new Set<string>())
  const trackExposure = useCallback(
    (metadata?: object) => {
      if (!isRunning || (skipIfAlreadyTracked && tracked.current.has(name))) return
      trackInfo(AppEventName.UserExposedToABTest, { name, testVariant: variantName, ...metadata })
      tracked.current.add(name)
    },
    [name, variantName, isRunning, skipIfAlreadyTracked],
  )

  useEffect(() => {
    if (shouldTrackExposure) trackExposure()
  }, [shouldTrackExposure, trackExposure])

  const state = { trackExposure, isUniversalControl, isRenewalsHoldout, isReady: groups !== undefined }
  if (!isRunning) return { ...state, ...disabledABTest, isDefault: false }
  const isDefault = isDefaultVariant(variantName)
  const isControl = !isDefault && isControlVariant(variantName)
  return {
    ...state,
    payload,
    variantName,
    isTestEnabled: !isDefault,
    isDefault,
    isControl,
    isVariant: !isDefault && !isControl,
  }
}
