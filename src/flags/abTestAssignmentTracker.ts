import type { IVariant, UnleashClient } from 'unleash-proxy-client'
import { trackInfo } from '@/analytics/trackInfo'
import { type ABTestName, isABTest } from '@/contract/flagDefinitions'
import { viewerChanged } from '@/state/slices/userSlice'
import { startAppListening } from '@/state/store'
import { getTestsDisabledByHoldout, isForcedUniversalControl, isInUniversalControl } from './groups'
import { getOverride } from './overrides'

const UNIVERSAL_CONTROL_ASSIGNED_EVENT = 'universal_control-assigned'

function trackAssignment(testKey: ABTestName, variant: string) {
  const assignment = { testKey, testVariant: variant, variant }
  trackInfo('User assigned to AB test', assignment)
  trackInfo('User entered AB test', { ...assignment, client: 'morvelatv_app' })
}

/** Tells which variants the viewer has, each once until the service changes it. */
export function trackABTestAssignments(client: UnleashClient) {
  const known = new Map<ABTestName, IVariant['name']>()
  let isUniversalControlTracked = false

  const evaluate = () => {
    if (!client.isReady()) return
    if (isInUniversalControl(client) || isForcedUniversalControl()) {
      if (!isUniversalControlTracked) trackInfo(UNIVERSAL_CONTROL_ASSIGNED_EVENT)
      isUniversalControlTracked = true
      return
    }
    const disabledByHoldout = getTestsDisabledByHoldout(client)
    for (const { name, enabled, variant } of client.getAllToggles()) {
      if (!enabled || !isABTest(name) || disabledByHoldout.includes(name)) continue
      const variantName = getOverride(name)?.name ?? variant.name
      if (known.get(name) === variant.name || variantName === 'disabled') continue
      trackAssignment(name, variantName)
      known.set(name, variant.name)
    }
  }

  startAppListening({
    actionCreator: viewerChanged,
    effect() {
      known.clear()
      isUniversalControlTracked = false
    },
  })
  client.on('update', evaluate)
  client.on('ready', evaluate)
}
