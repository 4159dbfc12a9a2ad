import { PGlite, type PGliteOptions } from '@electric-sql/pglite'
import { pg_trgm } from '@electric-sql/pglite/contrib/pg_trgm'

const fullDisk = 'No space left on device'
/** As its file system tells it, by number alone. */
const isFullDisk = (error: unknown) => (error as { errno?: number }).errno === 51

const explain = (reason: string, dataDir = 'memory') =>
  reason.includes(fullDisk)
    ? `The disk is full: there is no room for the database in ${dataDir}`
    : `The database in ${dataDir} has failed: ${reason}`

/** Starts PGlite. Why it can't start or go on it tells on its error output alone. */
export async function openClient(options: PGliteOptions = {}) {
  const { dataDir } = options
  let reason = ''
  function onStderr(line: string) {
    const [, severity, words = ''] = line.match(/(PANIC|FATAL): +(.*)/) ?? []
    reason ||= words
    if (severity === 'PANIC') {
      console.error(explain(words, dataDir))
      // Its next query would never end, nor let anything else happen here. All that it has confirmed is on the disk.
      process.exit(1)
    }
    return true
  }
  try {
    return await PGlite.create({ ...options, extensions: { pg_trgm }, onStderr })
  } catch (error) {
    if (isFullDisk(error)) reason = fullDisk
    throw reason ? new Error(explain(reason, dataDir)) : error
  }
}
