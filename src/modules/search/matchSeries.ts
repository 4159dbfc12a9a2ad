import Fuse from 'fuse.js/basic'
import type { SearchPrefetchData, SearchSeries } from '@/contract/records/series'
import { wait } from '@/platform/network/wait'

/** Replaces ligatures, so that "oe" also finds "œ". The `ignoreDiacritics` option of Fuse only covers accents. */
const replaceLigatures = (text = '') => text.replace(/œ/gi, 'oe').replace(/æ/gi, 'ae')

const fuseOptions = {
  keys: [
    { name: 'title', weight: 0.7, getFn: ({ title }: SearchRecord) => replaceLigatures(title) },
    { name: 'baseTitle', weight: 0.6, getFn: ({ baseTitle }: SearchRecord) => replaceLigatures(baseTitle) },
    { name: 'tagNames', weight: 0.2 },
    { name: 'castMemberNames', weight: 0.1 },
  ],
  threshold: 0.4,
  includeScore: true,
  ignoreLocation: true,
  ignoreDiacritics: true,
}

/** Fuse scores each series separately, so they can be searched in batches. */
const BATCH_SIZE = 25
/** After this time the search pauses, so that the app can respond to touches. */
const MAX_BLOCKING_MS = 8

/** Adds the names of tags and cast members to each series. */
function toSearchRecords(series: SearchSeries[], { tags, castMembers }: SearchPrefetchData) {
  const tagNames = new Map(tags.map(({ tagId, name }) => [tagId, replaceLigatures(name)]))
  const castNames = new Map(
    castMembers.map(({ id, firstName, lastName }) => [
      id,
      replaceLigatures([firstName, lastName].filter(Boolean).join(' ')),
    ]),
  )
  return series.map((item) => ({
    ...item,
    tagNames: item.tags.tagIds.flatMap((id) => tagNames.get(id) ?? []),
    castMemberNames: item.castMembers.castMemberIds.flatMap((id) => castNames.get(id) ?? []),
  }))
}

type SearchRecord = ReturnType<typeof toSearchRecords>[number]

/** Scores the records that contain the text, or all its words in any order. The lowest score is the best. */
function score(records: SearchRecord[], query: string) {
  const fuse = new Fuse(records, fuseOptions)
  const find = (text: string) => new Map(fuse.search(text).map(({ item, score = 0 }) => [item, score]))
  const scores = find(query)
  const words = query.split(/\s+/)
  if (words.length === 1) return scores
  const found = words.map(find)
  for (const record of records) {
    const whole = scores.get(record) ?? 1
    const worstWord = Math.max(...found.map((word) => word.get(record) ?? 1))
    // Both count, because most titles contain short words such as "the".
    if (whole < 1 || worstWord < 1) scores.set(record, whole + worstWord)
  }
  return scores
}

/** Returns the matching series, the best first, or undefined if the search was aborted. */
export async function matchSeries(
  query: string,
  series: SearchSeries[],
  data: SearchPrefetchData,
  signal?: AbortSignal,
) {
  const records = toSearchRecords(series, data)
  const matches: [SearchRecord, number][] = []
  let pauseAt = performance.now() + MAX_BLOCKING_MS
  for (let first = 0; first < records.length; first += BATCH_SIZE) {
    matches.push(...score(records.slice(first, first + BATCH_SIZE), replaceLigatures(query)))
    if (performance.now() < pauseAt) continue
    await wait(0)
    if (signal?.aborted) return undefined
    pauseAt = performance.now() + MAX_BLOCKING_MS
  }
  return matches.sort(([, a], [, b]) => a - b).map(([record]) => record)
}
