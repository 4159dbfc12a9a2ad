import { getCalendars, getLocales, type Locale } from 'expo-localization'

type PreferredLocale = Pick<Locale, 'languageTag' | 'languageCode' | 'regionCode'>

/** Returns the first of the viewer's preferred locales, if there are any. */
export const getPreferredLocale = (): PreferredLocale | undefined => getLocales()[0]

/** Only needed in browsers: a phone's screen reader uses the language of the device. */
export function setPageLanguage(_language: string) {}

/** For example "Europe/Berlin". */
export const getTimeZone = () => getCalendars()[0]?.timeZone ?? null
