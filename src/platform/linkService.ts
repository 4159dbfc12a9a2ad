import branch from 'react-native-branch'
import type { LinkFacts, LinkOpenings } from './linkService.types'
import { buildSettings } from './manifest'

export const hasLinkService = () => buildSettings.branchKey !== ''

export function followLinkOpenings(openings: LinkOpenings) {
  branch.subscribe(openings)
}

export const readLatestLinkFacts = (): Promise<LinkFacts | null> => branch.getLatestReferringParams()

export const setLinkServiceIdentity = (userId: string) => branch.setIdentity(userId)

export function forgetLinkServiceIdentity() {
  if (hasLinkService()) branch.logout()
}

export const setLinkServiceTracking = (isEnabled: boolean) => branch.disableTracking(!isEnabled)
