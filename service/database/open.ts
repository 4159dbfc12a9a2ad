import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import type { PGlite } from '@electric-sql/pglite'
import { devDependencies } from '../../package.json'
import { openClient } from './client'
import { connect, type Database } from './connect'
import { copyViewerData } from './copyViewerData'
import { lockFolder } from './folderLock'

/** Written by `npm run schema`. */
const schemaSql = readFileSync(join(__dirname, 'schema.sql'), 'utf8')

/** The initial content of a new database. */
export interface Seed {
  version: string
  insert: (db: Database) => Promise<void>
}

const getVersion = (seed?: Seed) =>
  createHash('sha256')
    .update(devDependencies['@electric-sql/pglite'] + schemaSql + (seed?.version ?? ''))
    .digest('hex')

/** Writes a seeded database to a tar file. Extracting it is four times as fast as seeding another database. */
async function createTemplate(file: string, seed?: Seed) {
  const client = await openClient()
  await client.exec(schemaSql)
  await seed?.insert(connect(client))
  // Without a checkpoint, PostgreSQL would replay all inserts each time it opens a copy of this database.
  await client.exec('checkpoint')
  const archive = await client.dumpDataDir('none')
  await client.close()
  // Rename the file after writing it, so that a killed process leaves no incomplete template.
  writeFileSync(`${file}.new`, Buffer.from(await archive.arrayBuffer()))
  renameSync(`${file}.new`, file)
}

async function create(dataDir?: string, seed?: Seed) {
  const folder = join(__dirname, '../../node_modules/.cache/database')
  const template = join(folder, `${getVersion(seed)}.tar`)
  mkdirSync(folder, { recursive: true })
  // If several test processes need the template at the same time, one creates it and the others wait.
  while (!existsSync(template)) {
    const release = await lockFolder(folder)
    if (!release) await sleep(100)
    else if (!existsSync(template)) await createTemplate(template, seed).finally(release)
    else release()
  }
  return openClient({ dataDir, loadDataDir: new Blob([readFileSync(template)]) })
}

async function migrate(dataDir: string, next: PGlite) {
  let stored: PGlite | undefined
  try {
    stored = await openClient({ dataDir })
    await copyViewerData(stored, next)
  } catch (error) {
    await next.close()
    throw new Error(
      `The viewers' data could not be copied into a new database: ${(error as Error).message}\n` +
        `The old database is unchanged. To start without its data, move this folder away: ${dataDir}`,
    )
  } finally {
    await stored?.close()
  }
}

/**
 * Opens the stored database. If the schema or the seed has changed, a new database replaces it, and the viewers' rows
 * are copied. The old database is deleted at the next launch, when the new one is certain to be on the disk.
 */
async function openStored(folder: string, seed?: Seed) {
  const dataDir = join(folder, 'postgres')
  const fresh = join(folder, 'fresh')
  const earlier = join(folder, 'earlier')
  const versionFile = join(folder, 'version')
  const version = getVersion(seed)
  // If the previous launch was killed between the two renames below, undo the first one.
  if (existsSync(earlier) && !existsSync(dataDir)) renameSync(earlier, dataDir)
  rmSync(earlier, { recursive: true, force: true })

  // The version file is written last. If it is missing, the stored database is incomplete.
  const storedVersion = existsSync(versionFile) ? readFileSync(versionFile, 'utf8') : undefined
  if (storedVersion !== version) {
    rmSync(fresh, { recursive: true, force: true })
    mkdirSync(folder, { recursive: true })
    const next = await create(fresh, seed)
    const hasViewerData = storedVersion !== undefined && existsSync(dataDir)
    if (hasViewerData) await migrate(dataDir, next)
    await next.close()
    if (existsSync(dataDir)) renameSync(dataDir, earlier)
    renameSync(fresh, dataDir)
    writeFileSync(versionFile, version)
    if (hasViewerData)
      console.warn("The schema or the seed has changed: the viewers' data was copied to a new database.")
  }
  return openClient({ dataDir })
}

/** Opens the service's database in a folder, or in memory. */
export async function openDatabase(folder?: string, seed?: Seed) {
  const client = folder ? await openStored(folder, seed) : await create(undefined, seed)
  return { db: connect(client), close: () => client.close() }
}
