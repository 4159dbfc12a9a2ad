import { toASCII } from 'punycode'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { appConfigVariables, appSpecificData } from '@/state/configuration'

/**
 * Returns the host of an address, or undefined if the address is invalid. `toASCII` encodes foreign letters, because
 * some look like Latin ones. On phones, `URL` doesn't encode them.
 */
function readHost(address: string) {
  try {
    return toASCII(new URL(address).host)
  } catch {
    return undefined
  }
}

const { termsOfServiceUrl, privacyPolicyUrl, supportBaseUrl } = appSpecificData
const ownAddresses = [
  ...Object.values(appConfigVariables.pages),
  termsOfServiceUrl,
  privacyPolicyUrl,
  supportBaseUrl,
]
const ownHosts = ownAddresses.map(readHost)

/** A host with this number of letters fits into the header of a small phone. */
const MAX_HOST_LENGTH = 28
/** Shortens a long host at its beginning, because its end shows who owns it. */
const shorten = (host = '') => (host.length > MAX_HOST_LENGTH ? `…${host.slice(1 - MAX_HOST_LENGTH)}` : host)

/**
 * Returns the title for the header of a web page. A link can open any page with any title, so only the app's own pages
 * show their title. All others show their host.
 */
export function nameOfPage(address: string, title?: string) {
  const host = readHost(address)
  // The daily puzzle is one of the app's own pages. A flag can move it to another host.
  const { payload } = getSafeABTestStatus('testDailyPuzzle')
  const isOwn = host !== undefined && [...ownHosts, readHost(payload?.url ?? '')].includes(host)
  return { isOwn, title: isOwn ? title : shorten(host) }
}
