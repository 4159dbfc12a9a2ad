import Fuse from 'fuse.js/basic'
import type { SearchPrefetchData, SearchSeries } from '@/contract/records/series'
import { wait } from '@/platform/network/wait'

/** As keyboards without these letters write them: the matcher itself knows accents alone. */
const spellOut = (text = '') => text.replace(/œ/gi, 'oe').replace(/æ/gi, 'ae')

const fuseOptions = {
  keys: [
    { name: 'title', weight: 0.7, getFn: ({ title }: SearchRecord) => spellOut(title) },
    { name: 'baseTitle', weight: 0.6, getFn: ({ baseTitle }: SearchRecord) => spellOut(baseTitle) },
    { name: 'tagNames', weight: 0.2 },
    { name: 'castMemberNames', weight: 0.1 },
  ],
  threshold: 0.4,
  includeScore: true,
  ignoreLocation: true,
  ignoreDiacritics: true,
}

/** The matcher scores each series by itself, so it can take them in portions. */
const PORTION = 25
/** In ms: then whatever the viewer does comes first. */
const LONGEST_STRETCH = 8

/** The series with the names that can be searched for. */
function toSearchRecords(series: SearchSeries[], { tags, castMembers }: SearchPrefetchData) {
  const tagNames = new Map(tags.map(({ tagId, name }) => [tagId, spellOut(name)]))
  const castNames = new Map(
    castMembers.map(({ id, firstName, lastName }) => [
      id,
      spellOut([firstName, lastName].filter(Boolean).join(' ')),
    ]),
  )
  return series.map((item) => ({
    ...item,
    tagNames: item.tags.tagIds.flatMap((id) => tagNames.get(id) ?? []),
    castMemberNames: item.castMembers.castMemberIds.flatMap((id) => castNames.get(id) ?? []),
  }))
}

type SearchRecord = ReturnType<typeof toSearchRecords>[number]

/** Scores of the records that hold the text as it stands, or all its words in any order; 0 is the best. */
function score(records: SearchRecord[], query: string) {
  const fuse = new Fuse(records, fuseOptions)
  const find = (text: string) => new Map(fuse.search(text).map(({ item, score = 0 }) => [item, score]))
  const scores = find(query)
  const words = query.split(/\s+/)
  if (words.length === 1) return scores
  const found = words.map(find)
  for (const record of records) {
    const worst = Math.max(...found.map((word) => word.get(record) ?? Number.POSITIVE_INFINITY))
    const best = Math.min(worst, scores.get(record) ?? Number.POSITIVE_INFINITY)
    if (Number.isFinite(best)) scores.set(record, best)
  }
  return scores
}

/** The best match first. Undefined when the signal came before the end. */
export async function matchSeries(
  query: string,
  series: SearchSeries[],
  data: SearchPrefetchData,
  signal?: AbortSignal,
) {
  const records = toSearchRecords(series, data)
  const matches: [SearchRecord, number][] = []
  let stretchEnd = performance.now() + LONGEST_STRETCH
  for (let first = 0; first < records.length; first += PORTION) {
    matches.push(...score(records.slice(first, first + PORTION), spellOut(query)))
    if (performance.now() < stretchEnd) continue
    await wait(0)
    if (signal?.aborted) return undefined
    stretchEnd = performance.now() + LONGEST_STRETCH
  }
  return matches.sort(([, a], [, b]) => a - b).map(([record]) => record)
}
