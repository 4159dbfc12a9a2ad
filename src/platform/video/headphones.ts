import { NativeModule, requireOptionalNativeModule } from 'expo'

declare class Headphones extends NativeModule<{ onLost: () => void; onScreenOff: () => void }> {}

/** The app's own, in `modules`; for Android alone. */
const headphones = requireOptionalNativeModule<Headphones>('Headphones')

/** Called just before the loudspeaker takes over, since they were pulled out or have lost their connection. */
export const onHeadphonesLost = (listener: () => void) => headphones?.addListener('onLost', listener)

/** Also by the power button, while the app is in the background already. */
export const onScreenOff = (listener: () => void) => headphones?.addListener('onScreenOff', listener)
