import { NativeModule, requireOptionalNativeModule } from 'expo'

declare class Headphones extends NativeModule<{ onLost: () => void; onScreenOff: () => void }> {}

/** Android only, from `modules/headphones`. */
const headphones = requireOptionalNativeModule<Headphones>('Headphones')

/** Called when headphones are unplugged or disconnected, just before the sound moves to the loudspeaker. */
export const onHeadphonesLost = (listener: () => void) => headphones?.addListener('onLost', listener)

/** Also called while the app is in the background. */
export const onScreenOff = (listener: () => void) => headphones?.addListener('onScreenOff', listener)
