import { onTestDeviceEvent } from './testDevice'

export const onShake = (callback: () => void) => onTestDeviceEvent('shake', callback)
