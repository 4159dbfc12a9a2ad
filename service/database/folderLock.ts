import { closeSync, constants, openSync, statSync } from 'node:fs'
import { createServer } from 'node:net'
import { join } from 'node:path'

// The operating system releases both kinds of locks when the process ends. So a crash leaves no lock behind.

/** With this flag, macOS locks a file while it is open. Node has no constant for it. */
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

/** Uses a local socket as the lock, because only one process can listen on the same name. */
const lockSocket = (name: string) =>
  new Promise<(() => void) | undefined>((resolve, reject) => {
    const server = createServer()
      .once('error', (error: NodeJS.ErrnoException) =>
        error.code === 'EADDRINUSE' ? resolve(undefined) : reject(error),
      )
      .listen(name, () => resolve(() => server.close()))
  })

/**
 * Locks a folder, because PGlite itself doesn't. Returns the function that releases the lock, or undefined if another
 * process has it.
 */
export async function lockFolder(folder: string) {
  if (process.platform === 'darwin') return lockFile(join(folder, 'lock'))
  // Name the lock after the folder's inode, because several paths can lead to the same folder.
  const { dev, ino } = statSync(folder, { bigint: true })
  const name = `morvelatv-${dev}-${ino}`
  return lockSocket(process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : `\0${name}`)
}
