import { onTestDeviceEvent, testDevice } from '../device/testDevice'

/** Only tests have a launch link. `Linking.getInitialURL` would return the page's own address, which isn't one. */
export const getLaunchLink = async () => testDevice().launchLink ?? null

export const onLink = (callback: (url: string) => void) => onTestDeviceEvent('link', callback)
