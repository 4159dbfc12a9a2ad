import { closeSync, constants, openSync, statSync } from 'node:fs'
import { createServer } from 'node:net'
import { join } from 'node:path'

/** macOS opens a file for one process at a time with it; Node has no name for it. */
const O_EXLOCK = 0x20

function lockFile(path: string) {
  const { O_CREAT, O_RDWR, O_NONBLOCK } = constants
  try {
    const file = openSync(path, O_CREAT | O_RDWR | O_NONBLOCK | O_EXLOCK)
    return () => closeSync(file)
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EAGAIN') return undefined
    throw error
  }
}

const lockName = (name: string) =>
  new Promise<(() => void) | undefined>((resolve, reject) => {
    const server = createServer()
      .once('error', (error: NodeJS.ErrnoException) =>
        error.code === 'EADDRINUSE' ? resolve(undefined) : reject(error),
      )
      .listen(name, () => resolve(() => server.close()))
  })

/**
 * Gives what ends the lock, or nothing while another process has it. The system itself ends the lock with its
 * process, however that ended: no file is left behind that would have to be judged.
 */
export async function lockFolder(folder: string) {
  if (process.platform === 'darwin') return lockFile(join(folder, 'lock'))
  // By what the folder is, not by its path: several can lead to it.
  const { dev, ino } = statSync(folder, { bigint: true })
  const name = `morvelatv-${dev}-${ino}`
  return lockName(process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : `\0${name}`)
}
