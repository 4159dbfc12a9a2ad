import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { PGlite } from '@electric-sql/pglite'
import { pg_trgm } from '@electric-sql/pglite/contrib/pg_trgm'
import { drizzle } from 'drizzle-orm/pglite'
import { branchRelations, episodeRelations } from '@/contract/database/relations'
import { qnvSchema } from '@/contract/database/schema'
import { devDependencies } from '../../package.json'
import { lockFolder } from '../folderLock'

const extensions = { pg_trgm }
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

/** The new database, packed: unpacking it takes a quarter of the time that making and filling it does. */
async function pack(template: string, seed?: Seed) {
  const client = await PGlite.create({ extensions })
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
  return PGlite.create({ dataDir, extensions, loadDataDir: new Blob([readFileSync(template)]) })
}

/** Makes a stored database anew when it was made from another schema or seed, or not to the end. */
async function openStored(folder: string, seed?: Seed) {
  const dataDir = join(folder, 'postgres')
  const versionFile = join(folder, 'version')
  const version = versionWith(seed)
  if (existsSync(versionFile) && readFileSync(versionFile, 'utf8') === version) {
    return PGlite.create({ dataDir, extensions })
  }
  rmSync(versionFile, { force: true })
  rmSync(dataDir, { recursive: true, force: true })
  mkdirSync(folder, { recursive: true })
  const client = await create(dataDir, seed)
  writeFileSync(versionFile, version)
  return client
}

/** The service's database: kept in the folder, or in memory without one. */
export async function openDatabase(folder?: string, seed?: Seed) {
  const client = folder ? await openStored(folder, seed) : await create(undefined, seed)
  return { db: connect(client), close: () => client.close() }
}
