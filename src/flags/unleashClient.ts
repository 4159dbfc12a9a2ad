import { Platform } from 'react-native'
import { UnleashClient } from 'unleash-proxy-client'
import { retryQueue } from '@/client/retry'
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
import { createAppliedFlags } from './appliedFlags'
import { reportUnleashErrors } from './unleashErrors'

export const UNLEASH_EDGE_URL = `${appConfigVariables.unleash.server}/api/frontend`

/** The settings without the client's token, so that error reports can contain them. */
export const getSafeUnleashConfig = () => ({
  url: UNLEASH_EDGE_URL,
  refreshInterval: 60,
  impressionDataAll: true,
})

/** The key under which the `unleash-proxy-client` package stores the latest flags. */
const FLAGS_KEY = 'repo'

function readStored(key: string) {
  try {
    return JSON.parse(storageInstance.getString(key) ?? 'null') ?? undefined
  } catch {
    return undefined
  }
}

function save(key: string, value: unknown) {
  try {
    storageInstance.set(key, JSON.stringify(value))
  } catch (error) {
    // Don't rethrow the error. Otherwise the client would discard the response, and never be ready on a device without
    // free space.
    console.error('Failed to store the flags', error)
  }
}

/**
 * Removes the ETag from the request if the stored flags were cleared. With the ETag, the service would return no flags
 * unless they have changed, so there would be nothing to store.
 */
function withoutStaleETag(headers: HeadersInit = {}): HeadersInit {
  if (storageInstance.getString(FLAGS_KEY) !== undefined) return headers
  const { 'if-none-match': _, ...unconditional } = headers as Record<string, string>
  return unconditional
}

/**
 * The client aborts a pending request when it starts a newer one, and ignores the resulting `AbortError`. On phones
 * this error has another name, which the client would report as a failure, so rename it.
 */
const renameAbortError = (signal?: AbortSignal | null) => (error: unknown) => {
  throw signal?.aborted ? Object.assign(new Error('The request was aborted'), { name: 'AbortError' }) : error
}

/** Fetches and validates the flags. If this throws, the client keeps its current flags. */
async function fetchFlags(url: string, options?: RequestInit) {
  // The client requests the flags every minute, and ignores this error. Its metrics are lost, which has no consequence.
  if (retryQueue.isOutage)
    throw Object.assign(new Error('Request aborted: the main service is down'), { name: 'AbortError' })
  const rethrow = renameAbortError(options?.signal)
  const response = await fetch(url, { ...options, headers: withoutStaleETag(options?.headers) }).catch(
    rethrow,
  )
  const readFlags = async () => {
    const body = parseResponseText(await readResponseText(response).catch(rethrow), 'the flag service')
    const toggles = readToggles(isRecord(body) ? body.toggles : undefined)
    if (toggles === INVALID) throw new TypeError('The flag service returned no valid flags')
    return { toggles }
  }
  const { ok, status, headers } = response
  return { ok, status, headers, json: readFlags }
}

function createClient(flags: Toggle[]) {
  return new UnleashClient({
    ...getSafeUnleashConfig(),
    // The client requires a token even for the local service, which doesn't check it.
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
    // `get` must return these flags, too. Otherwise the client would be ready before the service has responded.
    bootstrap: flags,
    bootstrapOverride: false,
    storageProvider: {
      save: async (key, value) => save(key, value),
      get: async (key) => (key === FLAGS_KEY ? flags : readStored(key)),
    },
  })
}

function setUp() {
  const stored = readToggles(readStored(FLAGS_KEY))
  const client = createClient(stored === INVALID || stored.length === 0 ? qnvUnleashBootstrapData : stored)
  const flags = createAppliedFlags(client, stored === INVALID ? undefined : getDataOwnerId())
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

/** Until `startUnleashClient` is called, the client only has the flags that the last launch has stored. */
export const getUnleashClient = () => getInstance().client

export const getAppliedFlags = () => getInstance().flags

/** Requests the flags immediately, and again every minute. Further calls have no effect. */
export async function startUnleashClient() {
  if (isStarted) return
  isStarted = true
  await getUnleashClient().start()
  store.dispatch(unleashStarted())
}

/**
 * Resolves when the flag service has responded for the first time in this launch, which can be after the first screen
 * is shown. Wait for this before decisions that are made only once for a new viewer.
 */
export const untilFlagsArrive = () =>
  new Promise<void>((resolve) => {
    if (getUnleashClient().isReady()) resolve()
    else getUnleashClient().on('ready', resolve)
  })
