import { api } from '@/client/serviceClient'
import type { LanguageCode } from '@/contract/languages'

/** Returns series that resemble the given one, sorted from the most to the least suitable. */
export async function getRecommendationsForSeries(seriesId: number, language: LanguageCode) {
  const { status, body } = await api.v1.recommendations.seriesToSeries.query({
    params: { seriesId },
    query: { language },
  })
  if (status !== 200) throw new Error('Failed to get recommendations')
  return body
}
