import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { INVALID, isRecord, listOf, number, object, optional, type Reader, string } from '@/contract/readers'
import { readResponseText } from '@/platform/network/responseBody'
import { withTimeout } from '@/platform/network/timeout'
import { appConfigVariables, forThisEnvironment } from '@/state/configuration'
import { store } from '@/state/store'
import { iterableInitializer } from './iterableInitializer'

const TIMEOUT_MS = 10_000

const { server, apiKey } = appConfigVariables.iterable
const headers = { 'Api-Key': forThisEnvironment(apiKey), 'Content-Type': 'application/json' }

function parse(body: string): unknown {
  try {
    return JSON.parse(body)
  } catch {
    return undefined
  }
}

function describeFailure(status: number, body: unknown) {
  if (body === undefined) return `[${status}]: Parsing JSON failed`
  const { msg, message } = isRecord(body) ? body : {}
  return `[${status}]: ${msg || message || 'An unknown error occurred.'}`
}

/**
 * Sends a request to the CRM. Returns null if the request fails, if the app is offline, or if the viewer hasn't
 * consented. Never rejects.
 */
export async function makeIterableRequest(
  endpoint: string,
  method: 'GET' | 'POST',
  data?: object,
  params?: Record<string, string>,
): Promise<unknown> {
  const { isConnected, isInternetReachable } = store.getState().network
  const isOffline = isConnected === false || isInternetReachable === false
  if (isOffline || !iterableInitializer.getIsTrackingActive()) return null

  const address = `${server}/api${endpoint}${params ? `?${new URLSearchParams(params)}` : ''}`
  const init = { method, headers, body: data && JSON.stringify(data) }
  let responseText = ''
  try {
    const response = await withTimeout(TIMEOUT_MS, async (signal) => {
      const received = await fetch(address, { ...init, signal })
      responseText = await readResponseText(received)
      return received
    })
    const body = parse(responseText)
    if (!response.ok) throw new Error(describeFailure(response.status, body))
    return response.status === 204 ? {} : (body ?? responseText)
  } catch (error) {
    // Not an error: a new viewer is unknown to the CRM at first, because the service creates their profile with a
    // delay.
    if (responseText.includes('No user exists')) return null
    const extra = { endpoint, method, data, params, responseText }
    sendErrorToSentry({ name: 'IterableAPIError', error, context: { extra } })
    return null
  }
}

/** A message that the CRM shows to one viewer inside the app, as an HTML page. */
export interface InAppMessage {
  messageId: string
  campaignId?: number
  read?: boolean
  saveToInbox?: boolean
  content: { html: string }
}

const readMessages: Reader<{ inAppMessages: InAppMessage[] }> = object({
  inAppMessages: listOf(
    object<InAppMessage>({
      messageId: string,
      campaignId: optional(number),
      content: object<InAppMessage['content']>({ html: string }),
    }),
  ),
})

export async function fetchInAppMessages(userId: string, count = 1) {
  const params = { userId, count: String(count) }
  const response = readMessages(await makeIterableRequest('/inApp/getMessages', 'GET', undefined, params))
  return response === INVALID ? [] : response.inAppMessages
}

interface Subject {
  userId: string
  messageId: string
  campaignId?: number
}

const post = (endpoint: string, data: object) => makeIterableRequest(endpoint, 'POST', data)

export const trackInAppOpen = (subject: Subject) => post('/events/trackInAppOpen', subject)

export const trackInAppClick = (subject: Subject, clickedUrl: string) =>
  post('/events/trackInAppClick', { ...subject, clickedUrl })

const describeClosing = (subject: Subject, saveToInbox: boolean) => ({
  ...subject,
  messageContext: { location: 'inApp', saveToInbox, silentInbox: false },
  deviceInfo: {
    deviceId: cachedDeviceInfo.deviceId,
    platform: cachedDeviceInfo.osName,
    appPackageName: cachedDeviceInfo.applicationBundleId,
  },
})

export const trackInAppClose = (subject: Subject, saveToInbox: boolean) =>
  post('/events/trackInAppClose', describeClosing(subject, saveToInbox))

export const inAppConsume = (subject: Subject, saveToInbox: boolean) =>
  post('/events/inAppConsume', describeClosing(subject, saveToInbox))
