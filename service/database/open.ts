import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import type { PGlite } from '@electric-sql/pglite'
import { devDependencies } from '../../package.json'
import { lockFolder } from '../folderLock'
import { carryOver } from './carryOver'
import { openClient } from './client'
import { connect, type Database } from './connect'

const schemaText = readFileSync(join(__dirname, 'schema.sql'), 'utf8')

/** What a new database holds from the start. */
export interface Seed {
  version: string
  insert: (db: Database) => Promise<void>
}

const versionWith = (seed?: Seed) =>
  createHash('sha256')
    .update(devDependencies['@electric-sql/pglite'] + schemaText + (seed?.version ?? ''))
    .digest('hex')

/** The new database, packed: unpacking it takes a quarter of the time that making and filling it does. */
async function pack(template: string, seed?: Seed) {
  const client = await openClient()
  await client.exec(schemaText)
  await seed?.insert(connect(client))
  // Otherwise each copy would go through all of this again when it starts.
  await client.exec('checkpoint')
  const packed = await client.dumpDataDir('none')
  await client.close()
  // Whoever ends this leaves no half file.
  writeFileSync(`${template}.new`, Buffer.from(await packed.arrayBuffer()))
  renameSync(`${template}.new`, template)
}

async function create(dataDir?: string, seed?: Seed) {
  const folder = join(__dirname, '../../node_modules/.cache/database')
  const template = join(folder, `${versionWith(seed)}.tar`)
  mkdirSync(folder, { recursive: true })
  // Of several test processes one packs it, and the others wait.
  while (!existsSync(template)) {
    const release = await lockFolder(folder)
    if (!release) await setTimeout(100)
    else if (!existsSync(template)) await pack(template, seed).finally(release)
    else release()
  }
  return openClient({ dataDir, loadDataDir: new Blob([readFileSync(template)]) })
}

/** What the stored database has of viewers comes into the next one. */
async function takeOver(dataDir: string, next: PGlite) {
  let stored: PGlite | undefined
  try {
    stored = await openClient({ dataDir })
    await carryOver(stored, next)
  } catch (error) {
    await next.close()
    throw new Error(
      `What belongs to viewers could not be taken over into a new database: ${(error as Error).message}\n` +
        `The earlier one is as it was, in ${dataDir}: move it away to begin without it.`,
    )
  } finally {
    await stored?.close()
  }
}

/**
 * A database that was made from another schema or seed gives way to a new one, which takes over what belongs to viewers.
 * The earlier one stays until the next start: by then the new one is safely on the disk.
 */
async function openStored(folder: string, seed?: Seed) {
  const dataDir = join(folder, 'postgres')
  const fresh = join(folder, 'fresh')
  const earlier = join(folder, 'earlier')
  const versionFile = join(folder, 'version')
  const version = versionWith(seed)
  // The last start ended between the two renames below.
  if (existsSync(earlier) && !existsSync(dataDir)) renameSync(earlier, dataDir)
  rmSync(earlier, { recursive: true, force: true })

  // One without a version was never finished.
  const storedVersion = existsSync(versionFile) ? readFileSync(versionFile, 'utf8') : undefined
  if (storedVersion !== version) {
    rmSync(fresh, { recursive: true, force: true })
    mkdirSync(folder, { recursive: true })
    const next = await create(fresh, seed)
    const isUsed = storedVersion !== undefined && existsSync(dataDir)
    if (isUsed) await takeOver(dataDir, next)
    await next.close()
    if (existsSync(dataDir)) renameSync(dataDir, earlier)
    renameSync(fresh, dataDir)
    writeFileSync(versionFile, version)
    if (isUsed) console.warn('The database was made anew, and what belongs to viewers came along.')
  }
  return openClient({ dataDir })
}

/** The service's database: kept in the folder, or in memory without one. */
export async function openDatabase(folder?: string, seed?: Seed) {
  const client = folder ? await openStored(folder, seed) : await create(undefined, seed)
  return { db: connect(client), close: () => client.close() }
}
