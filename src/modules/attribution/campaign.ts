import { trackInfo } from '@/analytics/trackInfo'
import { addSeriesToContinueWatching, hasUserStartedSeries } from '@/modules/series'
import type { Attribution } from '@/platform/services/attribution.types'
import { getStoryData } from './getStoryData'

export const isAttributionHasDeeplinkKeyword = (attribution?: Attribution) =>
  /deeplink/i.test(attribution?.campaign ?? '')

/** Returns the text in brackets, which is the slug of the advertised series. Some networks encode the brackets. */
const readBrackets = (text?: string | null) =>
  (/\[([^\]]*)\]/.exec(text ?? '') ?? /%5B(.*?)%5D/.exec(text ?? ''))?.[1]

export function getSlugFromAttribution(attribution?: Attribution) {
  if (!attribution) return undefined
  const { creative, adgroup, campaign } = attribution
  const slug = readBrackets(creative) || readBrackets(adgroup) || readBrackets(campaign) || undefined
  trackInfo('adjust-attribution-series', { slug, adgroup, campaign, creative })
  return slug
}

/** Adds the series of a campaign to "Continue Watching", unless the viewer has started it already. */
export async function saveStoryData(slug: string) {
  const series = await getStoryData(slug).catch(() => undefined)
  if (series && !hasUserStartedSeries(series.id)) await addSeriesToContinueWatching(series.id)
}
