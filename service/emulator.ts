import { type ChildProcess, spawn } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { once } from 'node:events'
import { mkdtempSync, openSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { createAccountsFile } from './accountsFile'
import { findFreePorts } from './ports'

const host = '127.0.0.1'

const hasEnded = (child: ChildProcess) => child.exitCode !== null || child.signalCode !== null

export interface Emulator {
  url: string
  /** Without these it answers nobody. */
  headers: Record<string, string>
  /** Whoever asks it waits for this first: at the start, and while it is started again. */
  ready: () => Promise<void>
  /** Saves the accounts shortly. */
  noteChange: () => void
  close: () => Promise<void>
}

/** Starts the official sign-in emulator, and again if it ends by itself; with a file it keeps the accounts there. */
export async function startEmulator(projectId: string, accountsFile?: string): Promise<Emulator> {
  const workFolder = mkdtempSync(join(tmpdir(), 'sign-in-'))
  const [port, hubPort, loggingPort] = await findFreePorts(3)
  const emulators = {
    auth: { host, port },
    hub: { host, port: hubPort },
    logging: { host, port: loggingPort },
    ui: { enabled: false },
  }
  writeFileSync(join(workFolder, 'firebase.json'), JSON.stringify({ emulators }))
  const url = `http://${host}:${port}`
  const accounts = `${url}/identitytoolkit.googleapis.com/v1/projects/${projectId}/accounts`
  const key = randomUUID()
  const headers = { 'emulator-key': key }
  const file = accountsFile ? createAccountsFile(accountsFile, accounts, headers) : undefined

  let child: ChildProcess
  let isClosing = false
  async function launch() {
    const logFile = join(workFolder, 'output.log')
    const output = openSync(logFile, 'w')
    const launched = spawn(
      process.execPath,
      [
        '-r',
        join(__dirname, 'insideEmulator.cjs'),
        require.resolve('firebase-tools/lib/bin/firebase.js'),
        ...['emulators:start', '--only', 'auth', '--project', projectId],
      ],
      // A group of its own: Ctrl-C in a terminal would end it before its accounts are saved.
      {
        cwd: workFolder,
        // Emulators of one project find each other there.
        env: { ...process.env, TMPDIR: workFolder, TEMP: workFolder, EMULATOR_KEY: key },
        detached: true,
        stdio: ['ignore', output, output, 'ipc'],
      },
    )
    child = launched
    while (!(await fetch(url, { headers }).catch(() => undefined))) {
      if (hasEnded(launched))
        throw new Error(`The sign-in emulator didn't start:\n${readFileSync(logFile, 'utf8')}`)
      await sleep(50)
    }
    launched.once('exit', () => {
      if (isClosing) return
      console.error('The sign-in emulator has ended. It is started again.')
      isReady = start()
    })
    await file?.restore()
  }
  function start() {
    const launched = launch()
    launched.catch((error) => {
      if (isClosing) return
      console.error(error.message)
      // In good order: nobody could sign in.
      process.kill(process.pid, 'SIGTERM')
    })
    return launched
  }
  let isReady = start()

  let pause = 500
  let isTold = false
  let waiting: NodeJS.Timeout | undefined
  let saving = Promise.resolve()
  async function save() {
    try {
      // One that has just been started again knows nobody yet.
      await isReady
      const start = performance.now()
      await file?.save()
      // The emulator does nothing else meanwhile: with many accounts it must not do this all the time.
      pause = Math.max(500, 20 * (performance.now() - start))
      isTold = false
    } catch (error) {
      if (!isTold)
        console.error(`Accounts can't be saved, the file stays as it was: ${(error as Error).message}`)
      isTold = true
      pause = 5000
      if (!isClosing) noteChange()
    }
  }
  function noteChange() {
    if (!file) return
    waiting ??= setTimeout(() => {
      waiting = undefined
      saving = saving.then(save)
    }, pause)
  }

  return {
    url,
    headers,
    ready: () => isReady,
    noteChange,
    close: async () => {
      isClosing = true
      await saving
      if (waiting) {
        clearTimeout(waiting)
        await save()
      }
      if (!hasEnded(child)) {
        child.kill('SIGKILL')
        await once(child, 'exit')
      }
      rmSync(workFolder, { recursive: true, force: true })
    },
  }
}
