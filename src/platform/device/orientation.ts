import { lockAsync, OrientationLock } from 'expo-screen-orientation'

export const lockPortrait = () => lockAsync(OrientationLock.PORTRAIT_UP)
export const lockLandscape = () => lockAsync(OrientationLock.LANDSCAPE_RIGHT)
