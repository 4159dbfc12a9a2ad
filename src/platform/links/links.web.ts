import { onTestDeviceEvent, testDevice } from '../device/testDevice'

/** Browsers have no launch link, because the router itself opens the page's address. Only tests set one. */
export const getLaunchLink = async () => testDevice().launchLink ?? null

export function forgetLaunchLink() {
  testDevice().launchLink = undefined
}

export const onLink = (callback: (url: string) => void) => onTestDeviceEvent('link', callback)
