import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { PGlite } from '@electric-sql/pglite'
import { pg_trgm } from '@electric-sql/pglite/contrib/pg_trgm'
import { drizzle } from 'drizzle-orm/pglite'
import { branchRelations, episodeRelations } from '@/contract/database/relations'
import { qnvSchema } from '@/contract/database/schema'
import { devDependencies } from '../../package.json'
import { carryOver } from './carryOver'

const schemaText = readFileSync(join(__dirname, 'schema.sql'), 'utf8')

const connect = (client: PGlite) =>
  drizzle({ client, schema: { ...qnvSchema, branchRelations, episodeRelations } })
export type Database = ReturnType<typeof connect>

/** What a new database holds from the start. */
export interface Seed {
  version: string
  insert: (db: Database) => Promise<void>
}

const versionWith = (seed?: Seed) =>
  createHash('sha256')
    .update(devDependencies['@electric-sql/pglite'] + schemaText + (seed?.version ?? ''))
    .digest('hex')

const extensions = { pg_trgm }

async function create(dataDir?: string, seed?: Seed) {
  // The new database, packed: unpacking it takes a third of the time that making and filling it does.
  const template = join(__dirname, '../../node_modules/.cache/database', `${versionWith(seed)}.tar`)
  if (existsSync(template)) {
    return PGlite.create({ dataDir, extensions, loadDataDir: new Blob([readFileSync(template)]) })
  }
  const client = await PGlite.create({ dataDir, extensions })
  await client.exec(schemaText)
  await seed?.insert(connect(client))
  const packed = await client.dumpDataDir('none')
  mkdirSync(join(template, '..'), { recursive: true })
  // Several test processes may come here at once: each writes its own file, and a rename is whole.
  writeFileSync(`${template}.${process.pid}`, Buffer.from(await packed.arrayBuffer()))
  renameSync(`${template}.${process.pid}`, template)
  return client
}

async function takeOver(dataDir: string, next: PGlite) {
  let stored: PGlite | undefined
  try {
    stored = await PGlite.create({ dataDir, extensions })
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
  return PGlite.create({ dataDir, extensions })
}

/** The service's database: kept in the folder, or in memory without one. */
export async function openDatabase(folder?: string, seed?: Seed) {
  const client = folder ? await openStored(folder, seed) : await create(undefined, seed)
  return { db: connect(client), close: () => client.close() }
}
