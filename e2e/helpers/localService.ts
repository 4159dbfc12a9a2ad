import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import type { Readable } from 'node:stream'
import type { Flag, ServedFlagName } from '../../service/otherServices/flags'
import type { PlannedResponse, TestLog } from '../../service/testRequests'

const root = join(__dirname, '../..')

/** Starts a process with the local service, which also serves the built app. Returns functions that control it. */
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

  const send = async (name: string, body: unknown = {}) => {
    const response = await fetch(`${url}/test/${name}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    })
    if (!response.ok) throw new Error(`${name}: ${await response.text()}`)
  }
  const readLog = async (): Promise<TestLog> => (await fetch(`${url}/test/log`)).json()

  return {
    url,
    reset: () => send('reset'),
    planResponse: (response: PlannedResponse) => send('responses', response),
    moveClock: (offsetMs: number) => send('clock', { offsetMs }),
    setFlags: (flags: { [Name in ServedFlagName]?: Flag | null }) => send('flags', flags),
    grant: (userId: string, coins: { coins?: number; bonus?: number }) => send('coins', { userId, ...coins }),
    log: readLog,
    /** Returns the logged requests to a route, such as `v1.reward.getRewards`. */
    requestsTo: async (route: string) =>
      (await readLog()).requests.filter((request) => request.route === route),
    /** Returns the emails that a real service would have sent. */
    mails: async (): Promise<{ to: string; text: string }[]> => (await fetch(`${url}/test/mails`)).json(),
    eventNames: async () => (await readLog()).events.map(({ name }) => name),
    close: async () => {
      if (child.kill('SIGTERM')) await once(child, 'exit')
    },
  }
}

export type LocalService = Awaited<ReturnType<typeof startLocalService>>
