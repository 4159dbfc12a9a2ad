/** @jest-environment node */
import { type ChildProcessByStdio, execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { createServer } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Readable } from 'node:stream'
import { text } from 'node:stream/consumers'
import { setTimeout as sleep } from 'node:timers/promises'

jest.setTimeout(600_000)

type Service = ChildProcessByStdio<null, Readable, Readable>

const dataFolder = mkdtempSync(join(tmpdir(), 'data-folder-'))
const accountsFile = join(dataFolder, 'accounts/auth_export/accounts.json')
const running: Service[] = []

/** Starts the service and returns its first line of output: its URL or an error. */
async function start() {
  const child = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    env: { ...process.env, PORT: '0', DATA_FOLDER: dataFolder },
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
  }) as Service
  running.push(child)
  const [line] = await Promise.race([
    once(child.stdout, 'data'),
    text(child.stderr).then((errors) => [errors]),
  ])
  return { child, line: String(line), url: String(line).match(/^Listening: (\S+)/)?.[1] }
}

async function waitUntil(condition: () => boolean | Promise<boolean>) {
  while (!(await condition())) await sleep(50)
}

const signIn = async (url: string | undefined, action: string, name = 'viewer') => {
  const response = await fetch(`${url}/identitytoolkit.googleapis.com/v1/accounts:${action}?key=demo`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email: `${name}@example.com`, password: 'secret' }),
  })
  return (await response.json()).localId
}

afterAll(async () => {
  for (const child of running) if (child.kill()) await once(child, 'exit')
  rmSync(dataFolder, { recursive: true, force: true })
})

it('allows one service per data folder, restores accounts after a crash, and restarts the sign-in emulator', async () => {
  const both = await Promise.all([start(), start()])
  const first = both.find(({ url }) => url)
  if (!first?.url) throw new Error(both.map(({ line }) => line).join())
  expect(both.find(({ url }) => !url)?.line).toMatch(/^The service is already running/)
  const viewer = await signIn(first.url, 'signUp')
  expect(viewer).toBeTruthy()
  expect((await start()).line).toContain(first.url)
  const isSaved = (id: string) => existsSync(accountsFile) && readFileSync(accountsFile, 'utf8').includes(id)
  await waitUntil(() => isSaved(viewer))

  first.child.kill('SIGKILL')
  await once(first.child, 'exit')
  // The killed service has left its address file behind, but now another program uses its port.
  const otherProgram = createServer((_request, response) => response.end())
  await once(otherProgram.listen(Number(new URL(first.url).port), '127.0.0.1'), 'listening')
  const next = await start()
  otherProgram.close()
  expect(await signIn(next.url, 'signInWithPassword')).toBe(viewer)

  // Kill only the emulator, before its newest account is saved.
  const emulator = execFileSync('pgrep', ['-P', String(next.child.pid), '-f', 'emulators:start'])
  await signIn(next.url, 'signUp', 'unlucky')
  const crashTime = performance.now()
  process.kill(Number(emulator), 'SIGKILL')
  await waitUntil(async () => (await signIn(next.url, 'signInWithPassword').catch(() => '')) === viewer)
  const restartTime = performance.now() - crashTime

  // The service saves new accounts quickly again, even if saves have failed while the emulator was down.
  const later = await signIn(next.url, 'signUp', 'later')
  const signUpTime = performance.now()
  await waitUntil(() => isSaved(later))
  expect(performance.now() - signUpTime).toBeLessThan(10 * restartTime)
})
