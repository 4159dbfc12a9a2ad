import { onTestDeviceEvent, testDevice } from '../device/testDevice'
import type { LinkData, LinkOpenings } from './linkService.types'

/** Branch, the link service, only works on phones, but browser tests can simulate it. */
export const hasLinkService = () => testDevice().linkData !== undefined

export function followLinkOpenings({ onOpenComplete }: LinkOpenings) {
  onTestDeviceEvent('linkData', (params) => onOpenComplete({ params }))
}

export const readLatestLinkData = async (): Promise<LinkData | null> => testDevice().linkData ?? null

export const setLinkServiceIdentity = (_userId: string) => {}

export const forgetLinkServiceIdentity = () => {}

export const setLinkServiceTracking = (_isEnabled: boolean) => {}
