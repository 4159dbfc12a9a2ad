import { toASCII } from 'punycode'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { appConfigVariables, appSpecificData } from '@/state/configuration'

/** Nothing for what is no address. Letters that look like others are encoded, which phones don't do by themselves. */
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

/** As much as a small phone's bar has room for. The end of a host says whose it is. */
const ROOM = 28
const shorten = (host = '') => (host.length > ROOM ? `…${host.slice(1 - ROOM)}` : host)

/** Any link can open any page, with any title: a stranger's page goes by its host. */
export function nameOfPage(address: string, title?: string) {
  const host = readHost(address)
  // The service may have moved the puzzle.
  const { payload } = getSafeABTestStatus('testDailyPuzzle')
  const isOwn = host !== undefined && [...ownHosts, readHost(payload?.url ?? '')].includes(host)
  return { isOwn, title: isOwn ? title : shorten(host) }
}
