// The web app doesn't use `expo-localization`, which would slow down the launch by also computing units and calendars.

export function getPreferredLocale() {
  const [languageTag] = navigator.languages
  if (!languageTag) return undefined
  const [languageCode = null, ...others] = languageTag.split('-')
  const regionCode = others.find((part) => /^([A-Z]{2}|\d{3})$/.test(part)) ?? null
  return { languageTag, languageCode, regionCode }
}

/** Sets the language of the page, by which screen readers choose their voice. */
export function setPageLanguage(language: string) {
  document.documentElement.lang = language
}

export const getTimeZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone
