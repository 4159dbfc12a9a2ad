import type { IVariant, UnleashClient } from 'unleash-proxy-client'
import { trackInfo } from '@/analytics/trackInfo'
import { type ABTestName, isABTest } from '@/contract/flagDefinitions'
import { viewerChanged } from '@/state/slices/userSlice'
import { startAppListening } from '@/state/store'
import type { AppliedFlags } from './appliedFlags'
import { isForcedUniversalControl } from './groups'
import { getOverride } from './overrides'

const UNIVERSAL_CONTROL_ASSIGNED_EVENT = 'universal_control-assigned'

function trackAssignment(testKey: ABTestName, variant: string) {
  const assignment = { testKey, testVariant: variant, variant }
  trackInfo('User assigned to AB test', assignment)
  trackInfo('User entered AB test', { ...assignment, client: 'morvelatv_app' })
}

/** Tracks which variant of each A/B test the viewer is assigned to. Tracks a test again only if its variant changes. */
export function trackABTestAssignments(client: UnleashClient, flags: AppliedFlags) {
  const trackedVariants = new Map<ABTestName, IVariant['name']>()
  let isUniversalControlTracked = false

  const evaluate = () => {
    const { toggles, groups } = flags.get()
    if (!client.isReady() || !groups) return
    if (groups.isUniversalControl || isForcedUniversalControl()) {
      if (!isUniversalControlTracked) trackInfo(UNIVERSAL_CONTROL_ASSIGNED_EVENT)
      isUniversalControlTracked = true
      return
    }
    for (const { name, enabled, variant } of toggles) {
      if (!enabled || !isABTest(name) || groups.disabledByHoldout.includes(name)) continue
      const variantName = getOverride(name)?.name ?? variant.name
      if (trackedVariants.get(name) === variant.name || variantName === 'disabled') continue
      trackAssignment(name, variantName)
      trackedVariants.set(name, variant.name)
    }
  }

  startAppListening({
    actionCreator: viewerChanged,
    effect() {
      trackedVariants.clear()
      isUniversalControlTracked = false
    },
  })
  flags.subscribe(evaluate)
  client.on('ready', evaluate)
}
