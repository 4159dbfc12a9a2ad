import { Platform } from 'react-native'
import { UnleashClient } from 'unleash-proxy-client'
import { qnvUnleashBootstrapData } from '@/contract/flagDefinitions'
import { INVALID, isRecord } from '@/contract/readers'
import { readToggles, type Toggle } from '@/contract/toggles'
import { getPreferredLocale } from '@/platform/device/locale'
import { parseResponseText, readResponseText } from '@/platform/network/responseBody'
import { appConfigVariables, forThisEnvironment, runtimeEnvVariables } from '@/state/configuration'
import { getDataOwnerId } from '@/state/dataOwner'
import { unleashStarted } from '@/state/slices/onboardingSlice'
import { storageInstance } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { trackABTestAssignments } from './abTestAssignmentTracker'
import { createFlagsInForce } from './flagsInForce'
import { reportUnleashErrors } from './unleashErrors'

export const UNLEASH_EDGE_URL = `${appConfigVariables.unleash.server}/api/frontend`

/** May be reported: it holds no token. */
export const getSafeUnleashConfig = () => ({
  url: UNLEASH_EDGE_URL,
  refreshInterval: 60,
  impressionDataAll: true,
})

/** Under this key the client stores the flags that the service sent last. */
const FLAGS_KEY = 'repo'

function readStored(key: string) {
  try {
    return JSON.parse(storageInstance.getString(key) ?? 'null') ?? undefined
  } catch {
    return undefined
  }
}

function keep(key: string, value: unknown) {
  try {
    storageInstance.set(key, JSON.stringify(value))
  } catch (error) {
    // The client would throw the answer away with it, and never become ready on a full device.
    console.error('Flags not stored', error)
  }
}

/** Flags that a wipe has taken from the storage must come again, although the client still knows them. */
function askFor(headers: HeadersInit = {}): HeadersInit {
  if (storageInstance.getString(FLAGS_KEY) !== undefined) return headers
  const { 'if-none-match': _, ...unconditional } = headers as Record<string, string>
  return unconditional
}

/** The client gives a request up for a newer one. Phones have no name for that, and it would take it for a failure. */
const nameEnd = (signal?: AbortSignal | null) => (error: unknown) => {
  throw signal?.aborted ? Object.assign(new Error('Given up'), { name: 'AbortError' }) : error
}

/** The client takes any answer for a list of flags; after an error it keeps those that it has. */
async function fetchFlags(url: string, options?: RequestInit) {
  const throwNamed = nameEnd(options?.signal)
  const response = await fetch(url, { ...options, headers: askFor(options?.headers) }).catch(throwNamed)
  const readFlags = async () => {
    const body = parseResponseText(await readResponseText(response).catch(throwNamed), 'the flag service')
    const toggles = readToggles(isRecord(body) ? body.toggles : undefined)
    if (toggles === INVALID) throw new TypeError('The flag service answered without flags')
    return { toggles }
  }
  const { ok, status, headers } = response
  return { ok, status, headers, json: readFlags }
}

function createClient(flags: Toggle[]) {
  return new UnleashClient({
    ...getSafeUnleashConfig(),
    // The client insists on a token, the local service needs none.
    clientKey: forThisEnvironment(appConfigVariables.unleash.clientToken) || 'none',
    appName: runtimeEnvVariables.appName,
    fetch: fetchFlags,
    context: {
      properties: {
        appName: runtimeEnvVariables.appName,
        os: Platform.OS,
        osVersion: String(Platform.Version),
        regionCode: getPreferredLocale()?.regionCode ?? '',
      },
    },
    // Known at once through the bootstrap. As the storage gives the same, the client doesn't store them as a
    // fresh answer of the service, nor call itself ready.
    bootstrap: flags,
    bootstrapOverride: false,
    storageProvider: {
      save: async (key, value) => keep(key, value),
      get: async (key) => (key === FLAGS_KEY ? flags : readStored(key)),
    },
  })
}

function setUp() {
  const kept = readToggles(readStored(FLAGS_KEY))
  const client = createClient(kept === INVALID || kept.length === 0 ? qnvUnleashBootstrapData : kept)
  const flags = createFlagsInForce(client, kept === INVALID ? undefined : getDataOwnerId())
  trackABTestAssignments(client, flags)
  reportUnleashErrors(client, getSafeUnleashConfig())
  return { client, flags }
}

let instance: ReturnType<typeof setUp> | undefined
let isStarted = false

function getInstance() {
  instance ??= setUp()
  return instance
}

/** The app's one client of the flag service. Until it is started, it holds what an earlier run was told. */
export const getUnleashClient = () => getInstance().client

export const getFlagsInForce = () => getInstance().flags

/** From then on the client asks the service every minute. Later calls change nothing. */
export async function startUnleashClient() {
  if (isStarted) return
  isStarted = true
  await getUnleashClient().start()
  store.dispatch(unleashStarted())
}

/** Until the service has answered in this run; before, nobody knows which tests the viewer takes part in. */
export const untilFlagsArrive = () =>
  new Promise<void>((resolve) => {
    if (getUnleashClient().isReady()) resolve()
    else getUnleashClient().on('ready', resolve)
  })
