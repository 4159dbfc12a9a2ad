/** The browser's first preferred language. The phones' package would compute measures and calendars as well. */
export function getPreferredLocale() {
  const [languageTag] = navigator.languages
  if (!languageTag) return undefined
  const [languageCode = null, ...others] = languageTag.split('-')
  const regionCode = others.find((part) => /^([A-Z]{2}|\d{3})$/.test(part)) ?? null
  return { languageTag, languageCode, regionCode }
}

/** By the page's language a screen reader chooses its voice. */
export function tellLanguage(language: string) {
  document.documentElement.lang = language
}

/** Such as "Europe/Berlin". */
export const getTimeZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone
