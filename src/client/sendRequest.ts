import type { Route } from '@/contract/builder'
import { parseResponseText, readResponseText } from '@/platform/network/responseBody'
import { withTimeout } from '@/platform/network/timeout'
import { retryQueue } from './retry'
import { isHtml, readResponse, type ServiceResponse } from './serviceResponse'

export interface ServiceSettings {
  baseUrl: string
  baseHeaders: Readonly<Record<string, string>>
  /** Headers that can change while the app runs. Read for each request; they override `baseHeaders`. */
  requestHeaders: () => Promise<Record<string, string>>
}

export interface RequestOptions {
  fetchOptions?: { cache?: RequestCache }
  /** Set a short timeout for requests that the viewer has to wait for. */
  timeoutMs?: number
}

export interface RequestData extends RequestOptions {
  params?: Record<string, unknown>
  query?: Record<string, unknown>
  body?: unknown
}

/** A route with its complete path and its name, such as `v4.discovery.shelves`. */
export interface Endpoint {
  route: Route
  path: string
  name: string
}

const DEFAULT_TIMEOUT_MS = 30_000

export function fillPath(path: string, { params = {}, query = {} }: RequestData) {
  const filled = path.replace(/:(\w+)/g, (_, name: string) => encodeURIComponent(String(params[name])))
  const search = new URLSearchParams()
  for (const [name, value] of Object.entries(query)) {
    if (value !== undefined && value !== null) search.append(name, String(value))
  }
  const text = search.toString()
  return text ? `${filled}?${text}` : filled
}

/** Rejects if there is no response, or if the response is invalid. */
export async function sendRequest(
  settings: ServiceSettings,
  { route, path, name }: Endpoint,
  data: RequestData,
): Promise<ServiceResponse> {
  const { status, headers, text } = await withTimeout(
    data.timeoutMs ?? DEFAULT_TIMEOUT_MS,
    async (signal) => {
      const requestHeaders = { ...settings.baseHeaders, ...(await settings.requestHeaders()) }
      if (data.body !== undefined) requestHeaders['content-type'] = 'application/json'
      const response = await fetch(settings.baseUrl + fillPath(path, data), {
        method: route.method,
        headers: requestHeaders,
        body: data.body === undefined ? undefined : JSON.stringify(data.body),
        signal,
        // With `keepalive`, browsers finish the request even if the page is closed, so the viewer's last action isn't
        // lost.
        keepalive: route.method !== 'GET',
        ...data.fetchOptions,
      })
      retryQueue.handleResponse(response)
      return { status: response.status, headers: response.headers, text: await readResponseText(response) }
    },
  )
  const isJson = headers.get('content-type')?.includes('json') && text !== '' && !isHtml(text)
  return readResponse(route, {
    status,
    body: isJson ? parseResponseText(text, `${route.method} ${path}`) : text,
    headers: Object.fromEntries(headers.entries()),
    route: name,
  })
}
