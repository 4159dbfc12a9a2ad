import type { UnleashClient } from 'unleash-proxy-client'
import { store } from '@/state/store'

/** Its members take part in no A/B test, so that all tests together can be measured against them. */
const UNIVERSAL_CONTROL_FLAG_NAME = 'universalControl'
/** Its payload lists the tests in which the members of the holdout take no part. */
const RENEWALS_HOLDOUT_FLAG_NAME = 'renewalsHoldout'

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
