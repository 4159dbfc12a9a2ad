import type { UnleashClient } from 'unleash-proxy-client'
import { RENEWALS_HOLDOUT_FLAG_NAME, UNIVERSAL_CONTROL_FLAG_NAME } from '@/contract/flagDefinitions'
import { store } from '@/state/store'

export const isInUniversalControl = (client: UnleashClient) => client.isEnabled(UNIVERSAL_CONTROL_FLAG_NAME)

/** A tester's switch. */
export const isForcedUniversalControl = () => store.getState().devMenu.isForcedUniversalControl === true

/** None for who isn't in the holdout, or when the list can't be read. */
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
