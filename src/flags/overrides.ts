import { store } from '@/state/store'
import type { FlagName } from './flagDefinitions'

/** What a tester has chosen for a flag on this device. */
export const getOverride = (name: FlagName) => store.getState().devMenu.abTestOverrides?.[name]
