import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { pickInterval } from './lookup'

/** One text, or a group of them. */
type Texts = { [key: string]: string | Texts }

const read = (file: string): Texts => JSON.parse(readFileSync(join(__dirname, file), 'utf8'))

const flatten = (texts: Texts, before = ''): [key: string, text: unknown][] =>
  Object.entries(texts).flatMap(([key, text]) =>
    typeof text === 'object' && text !== null ? flatten(text, `${before}${key}.`) : [[before + key, text]],
  )

/** Placeholders and markup tags, whose blanks count for nothing. */
const findMarks = (text: string) => [
  ...new Set(
    [...text.matchAll(/{{-? *([^{}]+?) *}}|<\/?(\w+)>/g)].map(([, name, tag]) => name ?? `<${tag}>`),
  ),
]

/** "(0){none};(2-inf){many}" has a text for each number at which a part of it begins. */
const isReadable = (text: string) =>
  !/^\(\d/.test(text) ||
  [...text.matchAll(/\((\d+)[^)]*\)/g)].every(([, from]) => pickInterval(text, Number(from)) !== undefined)

/** Other clients know these as they stand. */
const exceptions = new Set([
  // Two names of one number, and an address that English leaves out.
  'morvela_wrap_up.json authors_supported',
  'morvela_wrap_up.json author_interactions',
  'alerts.json login_sigin_message',
  // In brackets that only others read, and two slips.
  'common.json point_v2_interval',
  'countdown.json ad_watched',
  'playlist.json unlocking_at_7am_interval__movies',
])

const catalogs = ['app', 'shared'].flatMap((catalog) =>
  readdirSync(join(__dirname, catalog)).map((language) => ({ catalog, language })),
)

test.each(catalogs)('the $catalog catalog is sound in $language', ({ catalog, language }) => {
  const faults: string[] = []
  for (const file of readdirSync(join(__dirname, catalog, language))) {
    let english = new Map<string, unknown>()
    try {
      english = new Map(flatten(read(join(catalog, 'en', file))))
    } catch {
      // Some files have no English sister.
    }
    for (const [key, text] of flatten(read(join(catalog, language, file)))) {
      const place = `${file} ${key}`
      if (exceptions.has(place)) continue
      if (typeof text !== 'string') {
        faults.push(`${place}: no text`)
        continue
      }
      const known = english.get(key)
      const strange =
        typeof known === 'string' && findMarks(text).filter((mark) => !findMarks(known).includes(mark))
      if (strange && strange.length > 0)
        faults.push(`${place}: the English text has no ${strange.join(', ')}`)
      if (!isReadable(text)) faults.push(`${place}: no readable intervals, ${text}`)
    }
  }
  expect(faults).toEqual([])
})
