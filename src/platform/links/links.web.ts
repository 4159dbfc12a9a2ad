import { onTestDeviceEvent, testDevice } from '../device/testDevice'

/** `Linking.getInitialURL` would return the page's own address, so only tests have a launch link. */
export const getLaunchLink = async () => testDevice().launchLink ?? null

export const onLink = (callback: (url: string) => void) => onTestDeviceEvent('link', callback)
