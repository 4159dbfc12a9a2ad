import { appConfigVariables, runtimeEnvVariables } from '@/state/configuration'

const { adjust, branchLinkHost, iterable } = appConfigVariables
const adjustLinkHosts = [adjust.shortLinkHost]

/** Start of all links in the app's own scheme. */
export const LINK_PREFIX = `${runtimeEnvVariables.appName}://`

export const isAdjustDeeplink = (url: string) => adjustLinkHosts.some((host) => url.includes(host))
export const isIterableLink = (url: string) => url.includes(iterable.trackedLinkHost)

/**
 * The redirect of a Google sign-in, which contains a secret. It is meant for Google's SDK, but iOS passes it to all
 * link listeners.
 */
export const isSignInRedirect = (url: string) => url.startsWith('com.googleusercontent.apps.')

/** Links with a parameter of Adjust or Branch are left to these services, even in the app's own scheme. */
export const isAppSchemeLink = (url: string) =>
  url.startsWith(LINK_PREFIX) && !/adj_t|link_click_id=/.test(url)

/** Branch's own web pages open the app by its scheme. */
export const isBranchLink = (url: string) =>
  url.includes(branchLinkHost) || (url.startsWith(LINK_PREFIX) && url.includes('link_click_id='))

export const isInternalDeepLink = (url: string, scheme: string) => url.startsWith(`${scheme}://`)

export const getRouteFromSchemeUrl = (url: string, scheme: string) => toRoute(url.replace(`${scheme}://`, ''))

/** If a parameter is repeated, its last value counts. */
export function extractPathAndParams(url: string, prefix: string) {
  const [pathname = '', query] = url.replace(prefix, '').split('?')
  return { pathname, params: Object.fromEntries(new URLSearchParams(query)) }
}

/** Links name a screen with or without a leading slash. The router would take two slashes for another web site. */
export const toRoute = (path: string) => `/${path.replace(/^\/+/, '')}`

/** Returns undefined if the URL is invalid. */
export function readQuery(url: string) {
  try {
    return Object.fromEntries(new URL(url).searchParams)
  } catch {
    return undefined
  }
}
