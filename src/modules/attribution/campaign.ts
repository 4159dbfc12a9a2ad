import { trackInfo } from '@/analytics/trackInfo'
import { addSeriesToContinueWatching, hasUserStartedSeries } from '@/modules/series'
import { wait } from '@/platform/network/wait'
import type { Attribution } from '@/platform/services/attribution.types'
import { localStorage } from '@/state/storage/localStorage'
import type { AdvertiserData } from './advertiserData'
import { getStoryData } from './getStoryData'

const SAVE_DELAY_MS = 300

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
async function saveStoryData(slug: string) {
  const series = await getStoryData(slug).catch(() => undefined)
  if (series && !hasUserStartedSeries(series.id)) await addSeriesToContinueWatching(series.id)
}

/** Remembers the series of the campaign that led to the installation. Onboarding then opens it. */
export async function handleAttribution(attribution: Attribution, data: AdvertiserData) {
  const slug = getSlugFromAttribution(attribution)
  const isDeeplink = /deeplink/i.test(attribution.campaign ?? '')
  trackInfo('adjust-attribution-received', { attribution, ...data })
  await wait(SAVE_DELAY_MS)
  if (attribution.network !== 'Applovin' || !isDeeplink) return
  trackInfo('adjust-attribution-save-story', { slug, isDeeplink })
  if (!slug) return
  void saveStoryData(slug)
  localStorage.save('adjustAttributionSeriesSlug', slug)
}
