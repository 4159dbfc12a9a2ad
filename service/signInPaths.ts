import type { FastifyInstance } from 'fastify'
import { passThrough } from './passThrough'
import { Refusal } from './refusal'

/** Where the sign-in SDK looks for its emulator when it is told this service's address. */
const paths = ['/identitytoolkit.googleapis.com/*', '/securetoken.googleapis.com/*', '/emulator/*']

const hostOf = (origin: string) => (URL.canParse(origin) ? new URL(origin).host : undefined)

/** The emulator lists and deletes accounts for whoever asks: a page of another site must not reach it. */
export const serveSignIn = (server: FastifyInstance, emulator: string) =>
  server.register(async (scope) => {
    scope.addHook('onRequest', async ({ headers: { origin, host } }) => {
      if (origin && hostOf(origin) !== host) throw new Refusal(403, 'Only the app may ask here.')
    })
    passThrough(scope, emulator, paths)
  })
