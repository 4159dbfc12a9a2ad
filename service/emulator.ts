import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, mkdtempSync, openSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { findFreePorts } from './ports'

const host = '127.0.0.1'

const hasEnded = (child: ChildProcess) => child.exitCode !== null || child.signalCode !== null

function isRunning(pid: number) {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}

/** An emulator whose service was killed saves the accounts before it ends: until then they are the older ones. */
async function waitForEarlier(pidFile: string) {
  if (!existsSync(pidFile)) return
  const pid = Number(readFileSync(pidFile, 'utf8'))
  // The number may be another program's by now.
  const patience = Date.now() + 20_000
  while (isRunning(pid) && Date.now() < patience) await sleep(50)
}

/** Starts the official sign-in emulator; with a folder it keeps the accounts there. */
export async function startEmulator(projectId: string, accountsFolder?: string) {
  const pidFile = accountsFolder && `${accountsFolder}.pid`
  if (pidFile) await waitForEarlier(pidFile)
  const workFolder = mkdtempSync(join(tmpdir(), 'sign-in-'))
  const [port, hubPort, loggingPort] = await findFreePorts(3)
  const emulators = {
    auth: { host, port },
    hub: { host, port: hubPort },
    logging: { host, port: loggingPort },
    ui: { enabled: false },
  }
  writeFileSync(join(workFolder, 'firebase.json'), JSON.stringify({ emulators }))

  const options = ['emulators:start', '--only', 'auth', '--project', projectId]
  if (accountsFolder) {
    mkdirSync(accountsFolder, { recursive: true })
    options.push('--export-on-exit', accountsFolder)
    if (existsSync(join(accountsFolder, 'firebase-export-metadata.json')))
      options.push('--import', accountsFolder)
  }
  const logFile = join(workFolder, 'output.log')
  const output = openSync(logFile, 'w')
  const child = spawn(
    process.execPath,
    [
      '-r',
      join(__dirname, 'stopWithParent.cjs'),
      require.resolve('firebase-tools/lib/bin/firebase.js'),
      ...options,
    ],
    // A group of its own: Ctrl-C in a terminal would reach it beside our signal, and a second one stops it
    // before it has saved the accounts.
    {
      cwd: workFolder,
      // Emulators of one project find each other there, and one would save another's accounts.
      env: { ...process.env, TMPDIR: workFolder, TEMP: workFolder },
      detached: true,
      stdio: ['ignore', output, output, 'ipc'],
    },
  )
  if (pidFile) writeFileSync(pidFile, String(child.pid))

  const url = `http://${host}:${port}`
  while (!(await fetch(url).catch(() => undefined))) {
    if (hasEnded(child))
      throw new Error(`The sign-in emulator didn't start:\n${readFileSync(logFile, 'utf8')}`)
    await sleep(50)
  }
  return {
    url,
    close: async () => {
      if (!hasEnded(child)) {
        child.kill('SIGINT')
        await once(child, 'exit')
      }
      if (pidFile) rmSync(pidFile, { force: true })
      rmSync(workFolder, { recursive: true, force: true })
    },
  }
}
