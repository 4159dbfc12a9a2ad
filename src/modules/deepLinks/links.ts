import { appConfigVariables, runtimeEnvVariables } from '@/state/configuration'

const { adjust, branchLinkHost, iterable } = appConfigVariables
const adjustLinkHosts = [adjust.shortLinkHost]

/** Every link in the app's own scheme begins with it. */
export const LINK_PREFIX = `${runtimeEnvVariables.appName}://`

export const isAdjustDeeplink = (url: string) => adjustLinkHosts.some((host) => url.includes(host))
export const isIterableLink = (url: string) => url.includes(iterable.trackedLinkHost)

/** Google's answer to its own SDK, which an iPhone shows to the whole app. It holds a secret. */
export const isSignInAnswer = (url: string) => url.startsWith('com.googleusercontent.apps.')

/** What other services have marked is theirs to read, whatever screen it names. */
export const isAppSchemeLink = (url: string) =>
  url.startsWith(LINK_PREFIX) && !/adj_t|link_click_id=/.test(url)

/** From its own pages the link service opens the app by the app's scheme. */
export const isBranchLink = (url: string) =>
  url.includes(branchLinkHost) || (url.startsWith(LINK_PREFIX) && url.includes('link_click_id='))

export const isInternalDeepLink = (url: string, scheme: string) => url.startsWith(`${scheme}://`)

/** An app's link names its screen where others have their host. */
export const getRouteFromSchemeUrl = (url: string, scheme: string) => toRoute(url.replace(`${scheme}://`, ''))

/** Of a key that comes twice the last value counts. */
export function extractPathAndParams(url: string, prefix: string) {
  const [pathname = '', query] = url.replace(prefix, '').split('?')
  return { pathname, params: Object.fromEntries(new URLSearchParams(query)) }
}

/** Links name a screen with or without the slash; more than one would lead out of the app. */
export const toRoute = (path: string) => `/${path.replace(/^\/+/, '')}`

export const isHome = (route: string) => ['/', '/(tabs)', '/(tabs)/'].includes(route)

/** Nothing for what is no address. */
export function readQuery(url: string) {
  try {
    return Object.fromEntries(new URL(url).searchParams)
  } catch {
    return undefined
  }
}
