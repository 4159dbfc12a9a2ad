import { setTimeout as sleep } from 'node:timers/promises'
import type { FastifyInstance } from 'fastify'
import { z } from 'zod'
import { addBonus, addCoins } from './coins/wallet'
import { HttpError } from './http/httpError'
import type { LoggedRequest } from './http/requestLog'
import { flagNameSchema, type ServedFlagName } from './otherServices/flags'
import type { AnalyticsLog } from './otherServices/routes'
import type { Service } from './service'

/** Changes the next responses of a route. */
const plannedResponse = z.strictObject({
  /**
   * The route's name, such as `v5.series.episode.unlock`, or the URL pattern with which it was registered, such as
   * `/media/*`.
   */
  route: z.string(),
  times: z.int().min(1).default(1),
  delayMs: z.number().min(0).default(0),
  /** Responds with this status and with `body`, without calling the route's handler. */
  status: z.int().optional(),
  body: z.unknown().optional(),
  /** Calls the route's handler, but then closes the connection without sending the response. */
  cutOff: z.boolean().default(false),
})

export type PlannedResponse = z.input<typeof plannedResponse>

const flag = z.strictObject({ variant: z.string().optional(), payload: z.unknown().optional() }).nullable()

const bodies = {
  responses: plannedResponse,
  clock: z.strictObject({ offsetMs: z.number() }),
  coins: z.strictObject({
    userId: z.string(),
    coins: z.int().default(0),
    bonus: z.int().default(0),
    bonusLastsMs: z.number().default(604_800_000),
  }),
  flags: z.partialRecord(flagNameSchema, flag),
}

/** The response of `/test/log`. */
export type TestLog = AnalyticsLog & { requests: LoggedRequest[] }

interface Controls {
  analyticsLog: AnalyticsLog
  requests: LoggedRequest[]
  setClock: (offsetMs: number) => void
  /** Deletes all viewers and their data. */
  reset: () => Promise<void>
}

/** Serves the routes below `/test/`, with which browser tests control the service. */
export function serveTestRequests(server: FastifyInstance, service: Service, controls: Controls) {
  let plannedResponses: z.infer<typeof plannedResponse>[] = []

  server.decorateRequest('planned', undefined)
  server.addHook('onRequest', async (request, reply) => {
    const { url, config } = request.routeOptions
    const plan = plannedResponses.find(({ route }) => route === config.name || route === url)
    if (!plan) return
    plan.times -= 1
    plannedResponses = plannedResponses.filter(({ times }) => times > 0)
    request.planned = plan
    if (plan.status !== undefined) return reply.code(plan.status).send(plan.body)
  })
  server.addHook('onSend', async ({ planned: plan, raw }, _reply, payload) => {
    if (plan?.delayMs) await sleep(plan.delayMs)
    if (plan?.cutOff) raw.socket.destroy()
    return payload
  })

  const post = <K extends keyof typeof bodies>(
    name: K,
    act: (body: z.output<(typeof bodies)[K]>) => unknown,
  ) =>
    server.post(`/test/${name}`, async (request) => {
      const result = bodies[name].safeParse(request.body)
      if (!result.success) throw new HttpError(400, z.prettifyError(result.error))
      await act(result.data as z.output<(typeof bodies)[K]>)
      return {}
    })
  post('responses', (plan) => plannedResponses.push(plan))
  post('clock', ({ offsetMs }) => controls.setClock(offsetMs))
  post('flags', (flags) => {
    for (const [name, value] of Object.entries(flags)) service.flags.set(name as ServedFlagName, value)
  })
  post('coins', async ({ userId, coins, bonus, bonusLastsMs }) => {
    const owner = { db: service.database, now: service.now(), userId }
    if (coins) await addCoins(owner, coins)
    if (bonus) await addBonus(owner, { bonus, lastsMs: bonusLastsMs, source: 'test' })
  })
  server.post('/test/reset', async () => {
    plannedResponses = []
    await controls.reset()
    return {}
  })
  server.get('/test/log', (): TestLog => ({ requests: controls.requests, ...controls.analyticsLog }))
  server.get('/test/mails', () => service.outbox.mails)
}

declare module 'fastify' {
  interface FastifyRequest {
    planned: z.infer<typeof plannedResponse> | undefined
  }
}
