import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { pickInterval } from './lookup'

type Texts = { [key: string]: string | Texts }

const read = (file: string): Texts => JSON.parse(readFileSync(join(__dirname, file), 'utf8'))

const flatten = (texts: Texts, before = ''): [key: string, text: unknown][] =>
  Object.entries(texts).flatMap(([key, text]) =>
    typeof text === 'object' && text !== null ? flatten(text, `${before}${key}.`) : [[before + key, text]],
  )

/** Returns the names of all placeholders and tags in a text. */
const findPlaceholders = (text: string) => [
  ...new Set(
    [...text.matchAll(/{{-? *([^{}]+?) *}}|<\/?(\w+)>/g)].map(([, name, tag]) => name ?? `<${tag}>`),
  ),
]

/** Checks that the ranges in "(0){none};(1-inf){many}" can be parsed. */
const hasValidIntervals = (text: string) =>
  !/^\(\d/.test(text) ||
  [...text.matchAll(/\((\d+)[^)]*\)/g)].every(([, from]) => pickInterval(text, Number(from)) !== undefined)

/** Known errors in texts that other clients use as well, so they can't be changed here. */
const exceptions = new Set([
  // Placeholders that the English text doesn't have.
  'morvela_wrap_up.json authors_supported',
  'morvela_wrap_up.json author_interactions',
  'alerts.json login_sigin_message',
  // Malformed intervals.
  'common.json point_v2_interval',
  'countdown.json ad_watched',
  'playlist.json unlocking_at_7am_interval__movies',
])

const catalogs = ['app', 'shared'].flatMap((catalog) =>
  readdirSync(join(__dirname, catalog)).map((language) => ({ catalog, language })),
)

test.each(catalogs)(
  'has valid placeholders and intervals in the $catalog catalog for $language',
  ({ catalog, language }) => {
    const errors: string[] = []
    for (const file of readdirSync(join(__dirname, catalog, language))) {
      let english = new Map<string, unknown>()
      try {
        english = new Map(flatten(read(join(catalog, 'en', file))))
      } catch {
        // Some files only exist in other languages.
      }
      for (const [key, text] of flatten(read(join(catalog, language, file)))) {
        const name = `${file} ${key}`
        if (exceptions.has(name)) continue
        if (typeof text !== 'string') {
          errors.push(`${name}: not a string`)
          continue
        }
        const englishText = english.get(key)
        const unknownPlaceholders =
          typeof englishText === 'string' &&
          findPlaceholders(text).filter((placeholder) => !findPlaceholders(englishText).includes(placeholder))
        if (unknownPlaceholders && unknownPlaceholders.length > 0)
          errors.push(`${name}: the English text has no ${unknownPlaceholders.join(', ')}`)
        if (!hasValidIntervals(text)) errors.push(`${name}: invalid intervals, ${text}`)
      }
    }
    expect(errors).toEqual([])
  },
)
