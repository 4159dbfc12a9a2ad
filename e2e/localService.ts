import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import type { Readable } from 'node:stream'
import type { Flag, ServedFlagName } from '../service/otherServices/flags'
import type { AnalyticsEvent, AnalyticsVisitRequest } from '../src/contract/analytics'

const root = join(__dirname, '..')

interface LoggedRequest {
  method: string
  path: string
  route?: string
  status: number
  userId?: string
  headers: Record<string, string>
  body?: Record<string, unknown>
}

interface Log {
  requests: LoggedRequest[]
  events: AnalyticsEvent[]
  visits: AnalyticsVisitRequest['visit'][]
}

interface PlannedAnswer {
  /** A name in the contract, such as "v4.discovery.shelves". */
  route: string
  times?: number
  delayMs?: number
  status?: number
  body?: unknown
  /** The service does its work, but its answer is lost. */
  cutOff?: boolean
}

/** The service with the built app, as its own process: what a test can do to it and learn from it. */
export async function startLocalService({ webApp = join(root, 'dist'), port = 0, authEmulator = '' } = {}) {
  const child = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    cwd: root,
    env: {
      ...process.env,
      PORT: String(port),
      WEB_APP: webApp,
      TEST_REQUESTS: 'true',
      DEVELOPER_CODE: 'open sesame',
      AUTH_EMULATOR_ADDRESS: authEmulator,
    },
    stdio: ['ignore', 'pipe', 'inherit', 'ipc'],
  })
  const [line] = await Promise.race([
    once(child.stdout as Readable, 'data'),
    once(child, 'exit').then((): never => {
      throw new Error('The service did not start')
    }),
  ])
  const url = String(line).match(/http\S+/)?.[0] ?? ''

  const tell = async (name: string, body: unknown = {}) => {
    const answer = await fetch(`${url}/test/${name}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    })
    if (!answer.ok) throw new Error(`${name}: ${await answer.text()}`)
  }
  const readLog = async (): Promise<Log> => (await fetch(`${url}/test/log`)).json()

  return {
    url,
    reset: () => tell('reset'),
    planAnswer: (answer: PlannedAnswer) => tell('answers', answer),
    moveClock: (offsetMs: number) => tell('clock', { offsetMs }),
    setFlags: (flags: { [Name in ServedFlagName]?: Flag | null }) => tell('flags', flags),
    grant: (userId: string, coins: { coins?: number; bonus?: number }) => tell('coins', { userId, ...coins }),
    log: readLog,
    /** The requests that one of the contract's routes has answered. */
    requestsTo: async (route: string) =>
      (await readLog()).requests.filter((request) => request.route === route),
    /** What the service would have sent by mail. */
    mails: async (): Promise<{ to: string; text: string }[]> => (await fetch(`${url}/test/mails`)).json(),
    eventNames: async () => (await readLog()).events.map(({ name }) => name),
    close: async () => {
      if (child.kill('SIGTERM')) await once(child, 'exit')
    },
  }
}

export type LocalService = Awaited<ReturnType<typeof startLocalService>>
