import branch from 'react-native-branch'
import { buildSettings } from '../device/manifest'
import type { LinkData, LinkOpening, LinkOpenings } from './linkService.types'

export const hasLinkService = () => buildSettings.branchKey !== ''

/** Errors of the Branch SDK that need no attention. */
const expectedErrors = [
  // On Android the SDK starts its session again when the viewer returns to the app, even from a system dialog.
  /already happened/i,
  // The viewer hasn't consented to tracking.
  /tracking is disabled/i,
]
const isExpected = ({ error }: LinkOpening) => expectedErrors.some((expected) => expected.test(error ?? ''))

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
