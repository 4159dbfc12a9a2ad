import { trackInfo } from '@/analytics/trackInfo'
import type { LanguageCode } from '@/contract/languages'
import type { SearchPrefetchData, SearchSeries } from '@/contract/records/series'
import { matchSeries } from './matchSeries'

interface FuzzySearch {
  /** As the viewer typed it. */
  text: string
  /** The default list. */
  series: SearchSeries[]
  searchData?: SearchPrefetchData
  language: LanguageCode
  setSeries: (series: SearchSeries[]) => void
  resetSeries: () => void
  /** Ends a search whose text is out of date. */
  signal?: AbortSignal
}

export const toSlugs = (series: SearchSeries[]) => series.slice(0, 5).map(({ slug }) => ({ slug }))

/** Shows what matches the text, or the default list when there is none. */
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
