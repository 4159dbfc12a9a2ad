import { PGlite, type PGliteOptions } from '@electric-sql/pglite'
import { pg_trgm } from '@electric-sql/pglite/contrib/pg_trgm'

const diskFullMessage = 'No space left on device'
/** If the disk is full, PGlite throws an error without a message. Its `errno` is 51, Emscripten's `ENOSPC`. */
const isDiskFull = (error: unknown) => (error as { errno?: number }).errno === 51

const describe = (reason: string, dataDir = 'memory') =>
  reason.includes(diskFullMessage)
    ? `The disk is full: no space left for the database in ${dataDir}`
    : `The database in ${dataDir} has failed: ${reason}`

/** Starts PGlite. It only has one connection, so transactions run one after another. */
export async function openClient(options: PGliteOptions = {}) {
  const { dataDir } = options
  let reason = ''
  // PGlite's errors don't contain the reason of a failure. It is only written to stderr.
  function onStderr(line: string) {
    const [, severity, message = ''] = line.match(/(PANIC|FATAL): +(.*)/) ?? []
    reason ||= message
    if (severity === 'PANIC') {
      console.error(describe(message, dataDir))
      // After a panic, the next query would block this process forever. Exiting loses no committed data.
      process.exit(1)
    }
    return true
  }
  try {
    return await PGlite.create({ ...options, extensions: { pg_trgm }, onStderr })
  } catch (error) {
    if (isDiskFull(error)) reason = diskFullMessage
    throw reason ? new Error(describe(reason, dataDir)) : error
  }
}
