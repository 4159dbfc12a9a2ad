import { type ChildProcess, spawn } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { once } from 'node:events'
import { mkdtempSync, openSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { findFreePorts } from '../http/ports'
import { createAccountsFile } from './accountsFile'
import { createAutoSave } from './autoSave'

const host = '127.0.0.1'

const hasExited = (child: ChildProcess) => child.exitCode !== null || child.signalCode !== null

export interface Emulator {
  url: string
  /** Headers for every request to the emulator. `insideEmulator.cjs` drops requests without them. */
  headers: Record<string, string>
  /** Resolves when the emulator accepts requests. Await it before each request, because the emulator may restart. */
  whenReady: () => Promise<void>
  /** Saves all accounts to a file after a short delay. Call it whenever an account has changed. */
  scheduleSave: () => void
  close: () => Promise<void>
}

/**
 * Runs the sign-in provider's official emulator, and restarts it after a crash. If `accountsFile` is set, accounts are
 * saved to that file, and restored from it at each start.
 */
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
      // Detached, because otherwise Ctrl-C in a terminal would kill the emulator before its accounts are saved.
      {
        cwd: workFolder,
        // Use a separate temporary folder, because emulators of the same project conflict if they share one.
        env: { ...process.env, TMPDIR: workFolder, TEMP: workFolder, EMULATOR_KEY: key },
        detached: true,
        stdio: ['ignore', output, output, 'ipc'],
      },
    )
    child = launched
    while (!(await fetch(url, { headers }).catch(() => undefined))) {
      if (hasExited(launched))
        throw new Error(`The sign-in emulator didn't start:\n${readFileSync(logFile, 'utf8')}`)
      await sleep(50)
    }
    launched.once('exit', () => {
      if (isClosing) return
      console.error('The sign-in emulator has exited. Restarting it.')
      starting = start()
    })
    await file?.restore()
  }
  function start() {
    const launched = launch()
    launched.catch((error) => {
      if (isClosing) return
      console.error(error.message)
      // Without the emulator no viewer can sign in, so shut the whole service down.
      process.kill(process.pid, 'SIGTERM')
    })
    return launched
  }
  let starting = start()

  const autoSave = file && createAutoSave({ whenReady: () => starting, save: file.save })

  return {
    url,
    headers,
    whenReady: () => starting,
    scheduleSave: () => autoSave?.schedule(),
    close: async () => {
      isClosing = true
      await autoSave?.close()
      if (!hasExited(child)) {
        child.kill('SIGKILL')
        await once(child, 'exit')
      }
      rmSync(workFolder, { recursive: true, force: true })
    },
  }
}
