import type { UnleashClient } from 'unleash-proxy-client'
import { RENEWALS_HOLDOUT_FLAG_NAME, UNIVERSAL_CONTROL_FLAG_NAME } from '@/contract/flagDefinitions'
import { store } from '@/state/store'

export const isInUniversalControl = (client: UnleashClient) => client.isEnabled(UNIVERSAL_CONTROL_FLAG_NAME)

/** True if a tester has put this device into the universal control group, which takes part in no A/B test. */
export const isForcedUniversalControl = () => store.getState().devMenu.isForcedUniversalControl === true

/** Returns an empty list if the viewer isn't in the holdout group, or if the flag has no valid payload. */
export function getTestsDisabledByHoldout(client: UnleashClient): string[] {
  const { enabled, payload } = client.getVariant(RENEWALS_HOLDOUT_FLAG_NAME)
  if (!enabled || payload?.type !== 'json') return []
  try {
    const names: unknown = JSON.parse(payload.value)
    return Array.isArray(names) ? names.filter((name) => typeof name === 'string') : []
  } catch {
    return []
  }
}
