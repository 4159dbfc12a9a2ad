import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { INVALID, isRecord, listOf, number, object, optional, type Reader, string } from '@/contract/readers'
import { readResponseText } from '@/platform/network/responseBody'
import { withTimeout } from '@/platform/network/timeout'
import { appConfigVariables, forThisEnvironment } from '@/state/configuration'
import { store } from '@/state/store'
import { iterableInitializer } from './iterableInitializer'

const TIME_LIMIT = 10_000

const { server, apiKey } = appConfigVariables.iterable
const headers = { 'Api-Key': forThisEnvironment(apiKey), 'Content-Type': 'application/json' }

/** Undefined when it is none. */
function parse(body: string): unknown {
  try {
    return JSON.parse(body)
  } catch {
    return undefined
  }
}

function describeFailure(status: number, answer: unknown) {
  if (answer === undefined) return `[${status}]: Parsing JSON failed`
  const { msg, message } = isRecord(answer) ? answer : {}
  return `[${status}]: ${msg || message || 'An unknown error occurred.'}`
}

/** Null when there is no answer, or the CRM may not be asked. Never rejects. */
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
  const body = data && JSON.stringify(data)
  let responseText = ''
  try {
    const response = await withTimeout(TIME_LIMIT, async (signal) => {
      const answer = await fetch(address, { method, headers, body, signal })
      responseText = await readResponseText(answer)
      return answer
    })
    const answer = parse(responseText)
    if (!response.ok) throw new Error(describeFailure(response.status, answer))
    return response.status === 204 ? {} : (answer ?? responseText)
  } catch (error) {
    // The CRM hears of a viewer only some time after the service.
    if (responseText.includes('No user exists')) return null
    const extra = { endpoint, method, data, params, responseText }
    sendErrorToSentry({ name: 'IterableAPIError', error, context: { extra } })
    return null
  }
}

/** A small page for one viewer. */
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
  const answer = readMessages(await makeIterableRequest('/inApp/getMessages', 'GET', undefined, params))
  return answer === INVALID ? [] : answer.inAppMessages
}

interface Subject {
  userId: string
  messageId: string
  campaignId?: number
}

const tell = (endpoint: string, facts: object) => makeIterableRequest(endpoint, 'POST', facts)

export const trackInAppOpen = (subject: Subject) => tell('/events/trackInAppOpen', subject)

export const trackInAppClick = (subject: Subject, clickedUrl: string) =>
  tell('/events/trackInAppClick', { ...subject, clickedUrl })

const describeEnd = (subject: Subject, saveToInbox: boolean) => ({
  ...subject,
  messageContext: { location: 'inApp', saveToInbox, silentInbox: false },
  deviceInfo: {
    deviceId: cachedDeviceInfo.deviceId,
    platform: cachedDeviceInfo.osName,
    appPackageName: cachedDeviceInfo.applicationBundleId,
  },
})

export const trackInAppClose = (subject: Subject, saveToInbox: boolean) =>
  tell('/events/trackInAppClose', describeEnd(subject, saveToInbox))

export const inAppConsume = (subject: Subject, saveToInbox: boolean) =>
  tell('/events/inAppConsume', describeEnd(subject, saveToInbox))
