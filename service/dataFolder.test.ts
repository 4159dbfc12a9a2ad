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

/** Resolves to what the process says first: its address, or why there is none. */
async function start() {
  const child = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    env: { ...process.env, PORT: '0', DATA_FOLDER: dataFolder },
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
  }) as Service
  running.push(child)
  const [line] = await Promise.race([once(child.stdout, 'data'), text(child.stderr).then((words) => [words])])
  return { child, line: String(line), url: String(line).match(/^Listening: (\S+)/)?.[1] }
}

/** Asks again and again, for as long as the test may take. */
async function until(isSo: () => boolean | Promise<boolean>) {
  while (!(await isSo())) await sleep(50)
}

const signIn = async (url: string | undefined, action: string, name = 'viewer') => {
  const answer = await fetch(`${url}/identitytoolkit.googleapis.com/v1/accounts:${action}?key=demo`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email: `${name}@example.com`, password: 'secret' }),
  })
  return (await answer.json()).localId
}

afterAll(async () => {
  for (const child of running) if (child.kill()) await once(child, 'exit')
  rmSync(dataFolder, { recursive: true, force: true })
})

it('is open to one service at a time, and to the next one as soon as that was killed', async () => {
  const both = await Promise.all([start(), start()])
  const first = both.find(({ url }) => url)
  if (!first?.url) throw new Error(both.map(({ line }) => line).join())
  expect(both.find(({ url }) => !url)?.line).toMatch(/^The service is running already/)
  const viewer = await signIn(first.url, 'signUp')
  expect(viewer).toBeTruthy()
  expect((await start()).line).toContain(first.url)
  const isSaved = (id: string) => existsSync(accountsFile) && readFileSync(accountsFile, 'utf8').includes(id)
  await until(() => isSaved(viewer))

  first.child.kill('SIGKILL')
  await once(first.child, 'exit')
  // Another program takes the port that the killed one has left written down.
  const stranger = createServer((_request, response) => response.end())
  await once(stranger.listen(Number(new URL(first.url).port), '127.0.0.1'), 'listening')
  const next = await start()
  stranger.close()
  expect(await signIn(next.url, 'signInWithPassword')).toBe(viewer)

  // The emulator ends alone, with an account that is about to be saved.
  const emulator = execFileSync('pgrep', ['-P', String(next.child.pid), '-f', 'emulators:start'])
  await signIn(next.url, 'signUp', 'unlucky')
  const end = performance.now()
  process.kill(Number(emulator), 'SIGKILL')
  await until(async () => (await signIn(next.url, 'signInWithPassword').catch(() => '')) === viewer)
  const restartTime = performance.now() - end

  // The next ones don't wait for long.
  const later = await signIn(next.url, 'signUp', 'later')
  const signUp = performance.now()
  await until(() => isSaved(later))
  expect(performance.now() - signUp).toBeLessThan(10 * restartTime)
})
