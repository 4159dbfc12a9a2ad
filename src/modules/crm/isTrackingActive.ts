import { isConsentGiven } from '@/consent/consentStatus'
import { appConfigVariables } from '@/state/configuration'

/** The CRM hears of a viewer only where the build has one and the viewer allows it. */
export const isTrackingActive = () => appConfigVariables.isIterableEnabled && isConsentGiven('functional')
