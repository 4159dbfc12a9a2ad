import { getLocales } from 'expo-localization'

/** The device's first preferred locale; a device may list none. */
export const getPreferredLocale = () => getLocales()[0]
