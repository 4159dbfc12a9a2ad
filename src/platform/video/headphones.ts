import { NativeModule, requireOptionalNativeModule } from 'expo'

declare class Headphones extends NativeModule<{ onLost: () => void; onScreenOff: () => void }> {}

/** The native module in `modules/headphones`, which only exists on Android. */
const headphones = requireOptionalNativeModule<Headphones>('Headphones')

/** Calls the listener when headphones are disconnected, just before the sound moves to the loudspeaker. */
export const onHeadphonesLost = (listener: () => void) => headphones?.addListener('onLost', listener)

/** Calls the listener when the phone's screen is turned off, even while the app is in the background. */
export const onScreenOff = (listener: () => void) => headphones?.addListener('onScreenOff', listener)
