import { toASCII } from 'punycode'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { appConfigVariables, appSpecificData } from '@/state/configuration'

/**
 * Returns undefined for an invalid address. Encodes foreign letters that look like Latin ones, which phones' `URL`
 * doesn't do.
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

/** Fits into the header of a small phone. */
const MAX_HOST_LENGTH = 28
/** Keeps the end of the host, which says who owns it. */
const shorten = (host = '') => (host.length > MAX_HOST_LENGTH ? `…${host.slice(1 - MAX_HOST_LENGTH)}` : host)

/** A link can open any page with any title. So only our own pages show their title, and all others their host. */
export function nameOfPage(address: string, title?: string) {
  const host = readHost(address)
  // The flag can move the daily puzzle to another host.
  const { payload } = getSafeABTestStatus('testDailyPuzzle')
  const isOwn = host !== undefined && [...ownHosts, readHost(payload?.url ?? '')].includes(host)
  return { isOwn, title: isOwn ? title : shorten(host) }
}
