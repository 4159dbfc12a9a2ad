import type { DeeplinkNavigation, DeeplinkParams } from '@/state/slices/sessionSlice'
import { extractPathAndParams, LINK_PREFIX, toRoute } from './links'

export const isHome = (route: string) => ['/', '/(tabs)', '/(tabs)/'].includes(route)

const toScreen = (route: string, params?: Record<string, string>): DeeplinkNavigation =>
  isHome(route) ? { screenName: '/(tabs)' } : { screenName: route, params }

/**
 * Converts a field of a link to a string. Links are written by hand and by many services, so a field may have any type.
 */
const toText = (value: unknown) => String(value ?? '') || undefined

/**
 * Returns the screen that a link opens. A link in the app's own scheme contains the path of the screen. Other links
 * contain a series, a shelf or a path in their parameters.
 */
export function getDestination(link: string | DeeplinkParams, source?: string): DeeplinkNavigation {
  if (typeof link === 'string') {
    const { pathname, params } = extractPathAndParams(link, LINK_PREFIX)
    return toScreen(toRoute(pathname), params)
  }
  const seriesId = toText(link.seriesId)
  const slug = toText(link.slug)
  if (seriesId || slug) {
    const episodeNumber = toText(link.episodeNumber)
    return { screenName: '/playlist', params: { seriesId, slug, episodeNumber, source } }
  }
  const shelfSlug = toText(link.shelfSlug)
  if (shelfSlug) return { screenName: '/shelves', params: { slug: shelfSlug, source } }
  return toScreen(toRoute(toText(link.path) ?? ''))
}
