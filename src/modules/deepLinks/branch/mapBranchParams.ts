import type { LinkFacts } from '@/platform/links/linkService.types'
import type { DeeplinkParams } from '@/state/slices/sessionSlice'

const advertisingFeatures: unknown[] = ['marketing', 'paid advertising']

/** The link service's facts under the names that links have in the app. */
export function mapBranchParams(given?: LinkFacts | null) {
  const facts = given ?? {}
  return {
    marketingTitle: facts.$marketing_title,
    linkTitle: facts.$link_title,
    clickTimestamp: facts['+click_timestamp'],
    isFirstSession: facts['+is_first_session'],
    campaign: facts['~campaign'],
    channel: facts['~channel'],
    id: facts['~id'],
    isMarketing: Boolean(facts['~marketing']) || advertisingFeatures.includes(facts['~feature']),
    referringBrowser: facts['~referring_browser'],
    referringLink: facts['~referring_link'],
    isBranchDeeplink: Boolean(facts['+clicked_branch_link']),
    seriesId: facts.seriesId,
    episodeNumber: facts.episodeNumber,
    path: facts.path,
    unleashOverrides: facts.unleashOverrides,
    shelfSlug: facts.shelfSlug,
    event_source: facts.event_source,
    event_key: facts.event_key,
  } as DeeplinkParams
}
