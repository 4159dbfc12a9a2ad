interface NativeRequest {
  method: string
  headers?: [string, string][]
  body?: Uint8Array
}

/** A request that got a response. */
export interface Exchange {
  /** The phone's simulated time at which the response arrived. */
  at: number
  url: string
  headers: Record<string, string>
  status: number
  /** The request's body, if it is JSON. */
  body?: Record<string, unknown>
}

function parseJson(body: Uint8Array | undefined) {
  try {
    return body && JSON.parse(Buffer.from(body).toString())
  } catch {
    return undefined
  }
}

/** Sends the phone's requests to the local service, and records them. Calls `beforeRequest` before each one. */
export function createNetwork(now: () => number, beforeRequest: () => Promise<void>) {
  const exchanges: Exchange[] = []
  /** The in-app messages that the phone gets when it asks the CRM for them. */
  const crmMessages: object[] = []
  const pending = new Set<Promise<unknown>>()

  async function send(url: string, { method, headers = [], body }: NativeRequest) {
    await beforeRequest()
    const response = await fetch(url, { method, headers, body: body && Buffer.from(body) })
    const text = url.includes('/inApp/getMessages')
      ? JSON.stringify({ inAppMessages: crmMessages })
      : await response.text()
    exchanges.push({
      at: now(),
      url,
      headers: Object.fromEntries([...headers].map(([name, value]) => [name.toLowerCase(), value])),
      status: response.status,
      body: parseJson(body),
    })
    return { status: response.status, url, headers: [...response.headers], text }
  }

  return {
    exchanges,
    crmMessages,
    fetch(url: string, request: NativeRequest): Promise<unknown> {
      const response = send(url, request)
      const settled: Promise<unknown> = response.then(
        () => pending.delete(settled),
        () => pending.delete(settled),
      )
      pending.add(settled)
      return response
    },
    async waitForResponses() {
      while (pending.size > 0) await Promise.all(pending)
    },
  }
}
