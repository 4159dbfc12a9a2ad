import { appConfigVariables, runtimeEnvVariables } from '@/state/configuration'

const { adjust, branchLinkHost, iterable } = appConfigVariables
const adjustLinkHosts = [adjust.shortLinkHost]

export const LINK_PREFIX = `${runtimeEnvVariables.appName}://`

export const isAdjustDeeplink = (url: string) => adjustLinkHosts.some((host) => url.includes(host))
export const isIterableLink = (url: string) => url.includes(iterable.trackedLinkHost)

/**
 * Recognizes the redirect at the end of a Google sign-in, which must not be followed or logged because it contains a
 * secret. It is meant for Google's SDK, but iOS passes it to all link listeners.
 */
export const isSignInRedirect = (url: string) => url.startsWith('com.googleusercontent.apps.')

/**
 * Recognizes links that directly open a screen of the app. Links with a parameter of Adjust or Branch use the same
 * scheme, but are handled by these services.
 */
export const isAppSchemeLink = (url: string) =>
  url.startsWith(LINK_PREFIX) && !/adj_t|link_click_id=/.test(url)

/** Recognizes the app's web links, which Branch hosts, and the links with which Branch's web pages open the app. */
export const isBranchLink = (url: string) =>
  url.includes(branchLinkHost) || (url.startsWith(LINK_PREFIX) && url.includes('link_click_id='))

export const isInternalDeepLink = (url: string, scheme: string) => url.startsWith(`${scheme}://`)

export const getRouteFromSchemeUrl = (url: string, scheme: string) => toRoute(url.replace(`${scheme}://`, ''))

/** Splits a URL into its path and its parameters. If a parameter is repeated, the last value is used. */
export function extractPathAndParams(url: string, prefix: string) {
  const [pathname = '', query] = url.replace(prefix, '').split('?')
  return { pathname, params: Object.fromEntries(new URLSearchParams(query)) }
}

/**
 * Adds exactly one leading slash. Links may contain none, and the router would treat a path with two slashes as another
 * web site.
 */
export const toRoute = (path: string) => `/${path.replace(/^\/+/, '')}`

/** Returns the URL's query parameters, or undefined if the URL is invalid. */
export function readQuery(url: string) {
  try {
    return Object.fromEntries(new URL(url).searchParams)
  } catch {
    return undefined
  }
}
