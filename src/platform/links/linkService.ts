import branch from 'react-native-branch'
import { buildSettings } from '../device/manifest'
import type { LinkData, LinkOpening, LinkOpenings } from './linkService.types'

export const hasLinkService = () => buildSettings.branchKey !== ''

/**
 * Returns true for errors of the Branch SDK that need no attention. On Android the SDK starts a session whenever the
 * viewer returns to the app, even from a system dialog, and reports an error if the session has already started. It
 * also reports an error if the viewer hasn't consented to tracking.
 */
const isExpected = ({ error }: LinkOpening) => /already happened|tracking is disabled/i.test(error ?? '')

export function followLinkOpenings({ onOpenStart, onOpenComplete }: LinkOpenings) {
  // There are no cached events, because `config/withDeferredLinkService` makes the SDK start only now. Waiting for them
  // could make the listeners below miss the first event.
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
