import { getCalendars, getLocales } from 'expo-localization'

/** The device's first preferred locale; a device may list none. */
export const getPreferredLocale = () => getLocales()[0]

/** The name of the device's time zone, such as "Europe/Berlin". */
export const getTimeZone = () => getCalendars()[0]?.timeZone ?? null
