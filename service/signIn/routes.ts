import { isIPv4 } from 'node:net'
import type { FastifyInstance } from 'fastify'
import { HttpError } from '../http/httpError'
import { proxyRequests } from '../http/proxy'
import type { Emulator } from './emulator'

/** The paths of the sign-in SDK's requests. In the app, the SDK is configured to use this service as its emulator. */
const paths = ['/identitytoolkit.googleapis.com/*', '/securetoken.googleapis.com/*', '/emulator/*']

const getHost = (origin: string) => (URL.canParse(origin) ? new URL(origin).host : undefined)

/**
 * Accepts the names and addresses of this machine and of private networks. Any other name could belong to another site,
 * even if DNS resolves it to this machine.
 */
function isLocalHost(host = '') {
  const name = host.replace(/:\d+$/, '')
  const isPrivate = isIPv4(name) && /^(127|10|192\.168|172\.(1[6-9]|2\d|3[01]))\./.test(name)
  return isPrivate || name === 'localhost' || name === '[::1]'
}

/**
 * The emulator's sign-in page redirects to any URL or app in its query, even to a `javascript:` URL. So redirects are
 * only allowed to this service, which is enough for the app.
 */
function redirectsElsewhere(url: string, host = '') {
  const { origin, searchParams } = new URL(url, `http://${host}`)
  const isOutside = (target: string) =>
    !URL.canParse(target, origin) || new URL(target, origin).origin !== origin
  return (
    searchParams.has('apn') || searchParams.has('ibi') || searchParams.getAll('redirectUrl').some(isOutside)
  )
}

const isReadOnly = (method: string, url: string) => method === 'GET' || /:lookup|\/token/.test(url)

interface OobCodeRequest {
  Body: { requestType: string; email: string }
}

/**
 * Forwards the sign-in SDK's requests to the emulator. The emulator trusts every caller, so pages of other sites must
 * not reach it.
 */
export const serveSignIn = (
  server: FastifyInstance,
  emulator: Emulator,
  sendPasswordReset: (email: string) => Promise<void>,
) =>
  server.register(async (scope) => {
    scope.addHook('onRequest', async ({ headers, url }) => {
      const { origin, host, 'sec-fetch-site': site = 'none' } = headers
      const isSameSite =
        (!origin || getHost(origin) === host) && ['none', 'same-origin'].includes(String(site))
      if (!isSameSite || !isLocalHost(host)) throw new HttpError(403, 'Only the app may send requests here.')
      if (redirectsElsewhere(url, host)) throw new HttpError(403, 'This URL redirects to another site.')
      await emulator.whenReady()
    })
    scope.addHook('onResponse', async ({ method, url }) => {
      if (!isReadOnly(method, url)) emulator.scheduleSave()
    })
    // The emulator creates codes for password resets, but sends no e-mails. So the service sends them.
    scope.post<OobCodeRequest>(
      '/identitytoolkit.googleapis.com/v1/accounts::sendOobCode',
      async (request, reply) => {
        const { url, body } = request
        const headers = { 'content-type': 'application/json', ...emulator.headers }
        const response = await fetch(emulator.url + url, {
          method: 'POST',
          headers,
          body: JSON.stringify(body),
        })
        if (response.ok && body.requestType === 'PASSWORD_RESET') await sendPasswordReset(body.email)
        return reply.code(response.status).send(await response.json())
      },
    )
    proxyRequests(scope, emulator.url, paths, emulator.headers)
  })
