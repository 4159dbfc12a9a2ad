import branch from 'react-native-branch'
import { buildSettings } from '../device/manifest'
import type { LinkData, LinkOpening, LinkOpenings } from './linkService.types'

export const hasLinkService = () => buildSettings.branchKey !== ''

export function followLinkOpenings({ onOpenStart, onOpenComplete }: LinkOpenings) {
  // There are no cached events, because `config/withDeferredLinkService` makes the SDK start only now. Waiting for them
  // could make the listeners below miss the first event.
  branch.skipCachedEvents()
  branch.subscribe({
    onOpenStart,
    onOpenComplete(event: LinkOpening) {
      const error = event.error ?? ''
      // On Android the SDK emits this error after each system dialog, even before it has loaded the launch link.
      if (/already happened/i.test(error)) return
      const isTrackingRefused = /tracking is disabled/i.test(error)
      onOpenComplete(isTrackingRefused ? { ...event, error: null } : event)
    },
  })
}

export const readLatestLinkData = (): Promise<LinkData | null> => branch.getLatestReferringParams()

export const setLinkServiceIdentity = (userId: string) => branch.setIdentity(userId)

export function forgetLinkServiceIdentity() {
  if (hasLinkService()) branch.logout()
}

export const setLinkServiceTracking = (isEnabled: boolean) => branch.disableTracking(!isEnabled)
