import branch from 'react-native-branch'
import type { LinkFacts, LinkOpening, LinkOpenings } from './linkService.types'
import { buildSettings } from './manifest'

export const hasLinkService = () => buildSettings.branchKey !== ''

/** On Android the service begins with each return to the app, as from a system dialog, and finds that it has begun. */
const isRepeated = ({ error }: LinkOpening) => /already happened/.test(error ?? '')

export function followLinkOpenings({ onOpenStart, onOpenComplete }: LinkOpenings) {
  branch.subscribe({
    onOpenStart,
    onOpenComplete: (event: LinkOpening) =>
      onOpenComplete(isRepeated(event) ? { ...event, error: null } : event),
  })
}

export const readLatestLinkFacts = (): Promise<LinkFacts | null> => branch.getLatestReferringParams()

export const setLinkServiceIdentity = (userId: string) => branch.setIdentity(userId)

export function forgetLinkServiceIdentity() {
  if (hasLinkService()) branch.logout()
}

export const setLinkServiceTracking = (isEnabled: boolean) => branch.disableTracking(!isEnabled)
