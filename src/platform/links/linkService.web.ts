import { onTestDeviceEvent, testDevice } from '../device/testDevice'
import type { LinkData, LinkOpenings } from './linkService.types'

/** There is no link service in browsers, except in tests. */
export const hasLinkService = () => testDevice().linkData !== undefined

export function followLinkOpenings({ onOpenComplete }: LinkOpenings) {
  onTestDeviceEvent('linkData', (params) => onOpenComplete({ params }))
}

export const readLatestLinkData = async (): Promise<LinkData | null> => testDevice().linkData ?? null

export const setLinkServiceIdentity = (_userId: string) => {}

export const forgetLinkServiceIdentity = () => {}

export const setLinkServiceTracking = (_isEnabled: boolean) => {}
