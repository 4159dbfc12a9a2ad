import { trackInfo } from '@/analytics/trackInfo'
import type { LanguageCode } from '@/contract/languages'
import type { SearchPrefetchData, SearchSeries } from '@/contract/records/series'
import { matchSeries } from './matchSeries'

interface FuzzySearch {
  /** The search text, exactly as typed. */
  text: string
  /** The whole catalogue. */
  series: SearchSeries[]
  searchData?: SearchPrefetchData
  language: LanguageCode
  setSeries: (series: SearchSeries[]) => void
  resetSeries: () => void
  /** The caller aborts the search when the text has changed. */
  signal?: AbortSignal
}

export const toSlugs = (series: SearchSeries[]) => series.slice(0, 5).map(({ slug }) => ({ slug }))

/** Shows the series that match the text, or the whole catalogue if the text is empty. */
export async function onFuzzySearch(search: FuzzySearch) {
  const { text, series, searchData, language, setSeries, resetSeries, signal } = search
  const query = text.trim().toLocaleLowerCase()
  if (!query) {
    resetSeries()
    return
  }
  const matches = searchData ? await matchSeries(query, series, searchData, signal) : []
  if (!matches) return
  trackInfo('search-triggered', {
    search: text,
    language,
    top5Results: toSlugs(matches),
    totalResults: matches.length,
  })
  setSeries(matches)
}
