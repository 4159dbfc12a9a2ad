import { getCalendars, getLocales, type Locale } from 'expo-localization'

type PreferredLocale = Pick<Locale, 'languageTag' | 'languageCode' | 'regionCode'>

/** The device's first preferred locale; a device may list none. */
export const getPreferredLocale = (): PreferredLocale | undefined => getLocales()[0]

/** A phone's screen reader goes by the device's language. */
export function tellLanguage(_language: string) {}

/** Such as "Europe/Berlin". */
export const getTimeZone = () => getCalendars()[0]?.timeZone ?? null
