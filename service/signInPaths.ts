import { isIPv4 } from 'node:net'
import type { FastifyInstance } from 'fastify'
import type { Emulator } from './emulator'
import { passThrough } from './passThrough'
import { Refusal } from './refusal'

/** Where the sign-in SDK looks for its emulator when it is told this service's address. */
const paths = ['/identitytoolkit.googleapis.com/*', '/securetoken.googleapis.com/*', '/emulator/*']

const hostOf = (origin: string) => (URL.canParse(origin) ? new URL(origin).host : undefined)

/** This machine or one beside it. A page of the internet has a name, even when that leads here. */
function isLocal(host = '') {
  const name = host.replace(/:\d+$/, '')
  const isNear = isIPv4(name) && /^(127|10|192\.168|172\.(1[6-9]|2\d|3[01]))\./.test(name)
  return isNear || name === 'localhost' || name === '[::1]'
}

/**
 * The emulator's page for signing in goes on to where its own address says, be it a script or an app. The app keeps it
 * where it is.
 */
function leadsAway(url: string, host = '') {
  const { origin, searchParams } = new URL(url, `http://${host}`)
  const isOther = (address: string) =>
    !URL.canParse(address, origin) || new URL(address, origin).origin !== origin
  return (
    searchParams.has('apn') || searchParams.has('ibi') || searchParams.getAll('redirectUrl').some(isOther)
  )
}

/** These ask only. */
const isQuestion = (method: string, url: string) => method === 'GET' || /:lookup|\/token/.test(url)

interface MailRequest {
  Body: { requestType: string; email: string }
}

/**
 * The emulator lists and deletes accounts for whoever asks, and its pages run what their address tells them to: no
 * page of another site must reach it, nor lead here.
 */
export const serveSignIn = (
  server: FastifyInstance,
  emulator: Emulator,
  sendPasswordReset: (email: string) => Promise<void>,
) =>
  server.register(async (scope) => {
    scope.addHook('onRequest', async ({ headers, url }) => {
      const { origin, host, 'sec-fetch-site': site = 'none' } = headers
      const isOwn = (!origin || hostOf(origin) === host) && ['none', 'same-origin'].includes(String(site))
      if (!isOwn || !isLocal(host)) throw new Refusal(403, 'Only the app may ask here.')
      if (leadsAway(url, host)) throw new Refusal(403, 'This address leads elsewhere.')
      await emulator.ready()
    })
    scope.addHook('onResponse', async ({ method, url }) => {
      if (!isQuestion(method, url)) emulator.noteChange()
    })
    scope.post<MailRequest>(
      '/identitytoolkit.googleapis.com/v1/accounts::sendOobCode',
      async (request, reply) => {
        const { url, body } = request
        const headers = { 'content-type': 'application/json', ...emulator.headers }
        const answer = await fetch(emulator.url + url, {
          method: 'POST',
          headers,
          body: JSON.stringify(body),
        })
        if (answer.ok && body.requestType === 'PASSWORD_RESET') await sendPasswordReset(body.email)
        return reply.code(answer.status).send(await answer.json())
      },
    )
    passThrough(scope, emulator.url, paths, emulator.headers)
  })
