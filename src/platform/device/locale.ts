import { getCalendars, getLocales, type Locale } from 'expo-localization'

type PreferredLocale = Pick<Locale, 'languageTag' | 'languageCode' | 'regionCode'>

export const getPreferredLocale = (): PreferredLocale | undefined => getLocales()[0]

/** Does nothing on phones, where screen readers use the language of the device. */
export function setPageLanguage(_language: string) {}

/** Returns a name such as "Europe/Berlin". */
export const getTimeZone = () => getCalendars()[0]?.timeZone ?? null
