import { getCalendars, getLocales } from 'expo-localization'

/** The device's first preferred locale; a device may list none. */
export const getPreferredLocale = () => getLocales()[0]

/** A phone's screen reader goes by the device's language. */
export function tellLanguage(_language: string) {}

/** Such as "Europe/Berlin". */
export const getTimeZone = () => getCalendars()[0]?.timeZone ?? null
