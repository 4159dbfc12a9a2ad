import type { LinkData } from '@/platform/links/linkService.types'
import type { DeeplinkParams } from '@/state/slices/sessionSlice'

const advertisingFeatures: unknown[] = ['marketing', 'paid advertising']

/** Renames the fields of Branch's link data to the names that the app uses for all links. */
export function mapBranchParams(linkData?: LinkData | null) {
  const data = linkData ?? {}
  return {
    marketingTitle: data.$marketing_title,
    linkTitle: data.$link_title,
    clickTimestamp: data['+click_timestamp'],
    isFirstSession: data['+is_first_session'],
    campaign: data['~campaign'],
    channel: data['~channel'],
    id: data['~id'],
    isMarketing: Boolean(data['~marketing']) || advertisingFeatures.includes(data['~feature']),
    referringBrowser: data['~referring_browser'],
    referringLink: data['~referring_link'],
    isBranchDeeplink: Boolean(data['+clicked_branch_link']),
    seriesId: data.seriesId,
    episodeNumber: data.episodeNumber,
    path: data.path,
    unleashOverrides: data.unleashOverrides,
    shelfSlug: data.shelfSlug,
    event_source: data.event_source,
    event_key: data.event_key,
  } as DeeplinkParams
}
