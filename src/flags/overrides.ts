import type { FlagName } from '@/contract/flagDefinitions'
import { store } from '@/state/store'

/** What a tester has chosen for a flag on this device. */
export const getOverride = (name: FlagName) => store.getState().devMenu.abTestOverrides?.[name]
