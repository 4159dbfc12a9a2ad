import { onTestDeviceEvent } from './testDevice'

/** Nobody shakes a browser but a test. */
export const onShake = (callback: () => void) => onTestDeviceEvent('shake', callback)
