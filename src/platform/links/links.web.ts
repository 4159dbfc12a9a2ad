import { onTestDeviceEvent, testDevice } from '../device/testDevice'

/** A browser would tell its own address, which launched nothing. */
export const getLaunchLink = async () => testDevice().launchLink ?? null

export const onLink = (callback: (url: string) => void) => onTestDeviceEvent('link', callback)
