import { canInitializeIterable } from '@/consent/consentServiceRequirements'
import { appConfigVariables } from '@/state/configuration'
import { store } from '@/state/store'

/** The CRM hears of a viewer only where the build has one and the viewer allows it. */
export const isTrackingActive = () =>
  appConfigVariables.isIterableEnabled && canInitializeIterable(store.getState())
