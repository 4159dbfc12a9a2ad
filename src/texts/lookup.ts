import { DEFAULT_LANGUAGE, type LanguageCode } from '@/contract/languages'
import { catalogs } from './catalogs'

export type TextValues = { count?: number; [name: string]: string | number | undefined }

/** The languages in which a text is searched. Texts that Latin American Spanish lacks are shown in European Spanish. */
const searchOrder = (language: LanguageCode): LanguageCode[] =>
  language === 'es-419' ? ['es-419', 'es', DEFAULT_LANGUAGE] : [language, DEFAULT_LANGUAGE]

/** The catalogs only have a singular and a plural form, even in Polish and Russian. */
const isPlural = (language: LanguageCode, count: number) =>
  language === 'fr' || language === 'pt-BR' ? count > 1 : count !== 1

const splitKey = (fullKey: string): [namespace: string, key: string] => {
  const colon = fullKey.indexOf(':')
  return colon < 0 ? ['ui', fullKey] : [fullKey.slice(0, colon), fullKey.slice(colon + 1)]
}

/** Returns a text with its placeholders, or the key without its namespace if there is no such text. */
export function findText(language: LanguageCode, fullKey: string, count?: number) {
  const [namespace, key] = splitKey(fullKey)
  for (const searched of searchOrder(language)) {
    const texts = catalogs[searched][namespace]?.()
    const plural = count !== undefined && isPlural(searched, count) ? texts?.[`${key}_plural`] : undefined
    const text = plural ?? texts?.[key]
    if (text !== undefined) return text
  }
  return key
}

export const fillIn = (text: string, values: TextValues) =>
  text.replace(/{{(\w+)}}/g, (_, name: string) => String(values[name] ?? ''))

function isInside(interval: string, count: number) {
  const [, from, to = from] = /^(\d+)(?:-(\d+|inf))?$/.exec(interval) ?? []
  return from !== undefined && count >= Number(from) && (to === 'inf' || count <= Number(to))
}

/** Returns the text for a count from "(0){No episodes};(1){One episode};(2-inf){Many episodes};". */
export function pickInterval(text: string, count: number) {
  for (const segment of text.split(';')) {
    const [, interval = '', chosen] = /\((\S*)\).*{((?:.|\n)*)}/.exec(segment) ?? []
    if (isInside(interval, count)) return chosen
  }
  return undefined
}

const intervalSuffix = '_interval'

export function translate(language: LanguageCode, fullKey: string, values: TextValues = {}): string {
  const { count } = values
  const text = fillIn(findText(language, fullKey, count), values)
  if (count === undefined || !fullKey.endsWith(intervalSuffix)) return text
  return pickInterval(text, count) ?? translate(language, fullKey.slice(0, -intervalSuffix.length), values)
}
