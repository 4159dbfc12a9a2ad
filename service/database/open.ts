import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { PGlite } from '@electric-sql/pglite'
import { pg_trgm } from '@electric-sql/pglite/contrib/pg_trgm'
import { drizzle } from 'drizzle-orm/pglite'
import { branchRelations, episodeRelations } from '@/contract/database/relations'
import { qnvSchema } from '@/contract/database/schema'
import { devDependencies } from '../../package.json'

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

async function create(dataDir?: string, seed?: Seed) {
  const extensions = { pg_trgm }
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

/** Makes a stored database anew when it was made from another schema or seed, or not to the end. */
async function openStored(folder: string, seed?: Seed) {
  const dataDir = join(folder, 'postgres')
  const versionFile = join(folder, 'version')
  const version = versionWith(seed)
  if (existsSync(versionFile) && readFileSync(versionFile, 'utf8') === version) {
    return PGlite.create({ dataDir, extensions: { pg_trgm } })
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
