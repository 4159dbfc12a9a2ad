import { onTestDeviceEvent, testDevice } from '../device/testDevice'
import type { LinkFacts, LinkOpenings } from './linkService.types'

/** There is no link service in browsers, except in tests. */
export const hasLinkService = () => testDevice().linkFacts !== undefined

export function followLinkOpenings({ onOpenComplete }: LinkOpenings) {
  onTestDeviceEvent('linkFacts', (params) => onOpenComplete({ params }))
}

export const readLatestLinkFacts = async (): Promise<LinkFacts | null> => testDevice().linkFacts ?? null

export const setLinkServiceIdentity = (_userId: string) => {}

export const forgetLinkServiceIdentity = () => {}

export const setLinkServiceTracking = (_isEnabled: boolean) => {}
