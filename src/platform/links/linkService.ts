import branch from 'react-native-branch'
import { buildSettings } from '../device/manifest'
import type { LinkData, LinkOpening, LinkOpenings } from './linkService.types'

export const hasLinkService = () => buildSettings.branchKey !== ''

/**
 * These errors are normal. On Android the SDK starts a session at each return to the app, even from a system dialog,
 * and reports that there is one already. Without the viewer's consent it reports that tracking is disabled.
 */
const isExpected = ({ error }: LinkOpening) => /already happened|tracking is disabled/i.test(error ?? '')

export function followLinkOpenings({ onOpenStart, onOpenComplete }: LinkOpenings) {
  // `config/withDeferredLinkService` makes the SDK start its session only now, so it has no earlier events. Asking for
  // them would delay the listeners below, which would then miss a quick response.
  branch.skipCachedEvents()
  branch.subscribe({
    onOpenStart,
    onOpenComplete: (event: LinkOpening) =>
      onOpenComplete(isExpected(event) ? { ...event, error: null } : event),
  })
}

export const readLatestLinkData = (): Promise<LinkData | null> => branch.getLatestReferringParams()

export const setLinkServiceIdentity = (userId: string) => branch.setIdentity(userId)

export function forgetLinkServiceIdentity() {
  if (hasLinkService()) branch.logout()
}

export const setLinkServiceTracking = (isEnabled: boolean) => branch.disableTracking(!isEnabled)
