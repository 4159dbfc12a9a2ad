import type { FlagName } from '@/contract/flagDefinitions'
import { store } from '@/state/store'

/** The variant that a tester has chosen on this device, if any. */
export const getOverride = (name: FlagName) => store.getState().devMenu.abTestOverrides?.[name]
