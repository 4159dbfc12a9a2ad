import { setTimeout as sleep } from 'node:timers/promises'
import type { FastifyInstance } from 'fastify'
import { z } from 'zod'
import { addBonus, addCoins } from './coins/wallet'
import { flagNameSchema, type ServedFlagName } from './flags'
import type { Tracked } from './neighbours'
import { Refusal } from './refusal'
import type { LoggedRequest } from './requestLog'
import type { Service } from './service'

/** Changes the next answers of a route. */
const plannedAnswer = z.strictObject({
  /** A name in the contract (`v5.series.episode.unlock`), or a path as it was registered (`/media/*`). */
  route: z.string(),
  times: z.int().min(1).default(1),
  delayMs: z.number().min(0).default(0),
  /** Answers at once with this status and body; the route does nothing. */
  status: z.int().optional(),
  body: z.unknown().optional(),
  /** The route does its work, then the connection ends without an answer. */
  cutOff: z.boolean().default(false),
})

const flag = z.strictObject({ variant: z.string().optional(), payload: z.unknown().optional() }).nullable()

const bodies = {
  answers: plannedAnswer,
  clock: z.strictObject({ offsetMs: z.number() }),
  coins: z.strictObject({
    userId: z.string(),
    coins: z.int().default(0),
    bonus: z.int().default(0),
    bonusLastsMs: z.number().default(604_800_000),
  }),
  flags: z.partialRecord(flagNameSchema, flag),
}

interface Controls {
  tracked: Tracked
  requests: LoggedRequest[]
  setClock: (offsetMs: number) => void
  /** Forgets all viewers and what they did. */
  reset: () => Promise<void>
}

/** Requests that only tests make. Without the start switch none of this exists. */
export function serveTestRequests(server: FastifyInstance, service: Service, controls: Controls) {
  let planned: z.infer<typeof plannedAnswer>[] = []

  server.decorateRequest('planned', undefined)
  server.addHook('onRequest', async (request, reply) => {
    const { url, config } = request.routeOptions
    const plan = planned.find(({ route }) => route === config.name || route === url)
    if (!plan) return
    plan.times -= 1
    planned = planned.filter(({ times }) => times > 0)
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
      if (!result.success) throw new Refusal(400, z.prettifyError(result.error))
      await act(result.data as z.output<(typeof bodies)[K]>)
      return {}
    })
  post('answers', (plan) => planned.push(plan))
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
    planned = []
    await controls.reset()
    return {}
  })
  server.get('/test/log', () => ({ requests: controls.requests, ...controls.tracked }))
  server.get('/test/mails', () => service.outbox.mails)
}

declare module 'fastify' {
  interface FastifyRequest {
    planned: z.infer<typeof plannedAnswer> | undefined
  }
}
