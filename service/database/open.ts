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
const version = createHash('sha256')
  .update(devDependencies['@electric-sql/pglite'] + schemaText)
  .digest('hex')

/** The new database, packed: unpacking it takes a second, making it takes three. */
const template = join(__dirname, '../../node_modules/.cache/database', `${version}.tar.gz`)

async function create(dataDir?: string) {
  const extensions = { pg_trgm }
  if (existsSync(template)) {
    return PGlite.create({ dataDir, extensions, loadDataDir: new Blob([readFileSync(template)]) })
  }
  const client = await PGlite.create({ dataDir, extensions })
  await client.exec(schemaText)
  const packed = await client.dumpDataDir('gzip')
  mkdirSync(join(template, '..'), { recursive: true })
  // Several test processes may come here at once: each writes its own file, and a rename is whole.
  writeFileSync(`${template}.${process.pid}`, Buffer.from(await packed.arrayBuffer()))
  renameSync(`${template}.${process.pid}`, template)
  return client
}

/** Makes a stored database anew when it was made from another schema, or not to the end. */
async function openStored(folder: string) {
  const dataDir = join(folder, 'postgres')
  const versionFile = join(folder, 'version')
  if (existsSync(versionFile) && readFileSync(versionFile, 'utf8') === version) {
    return PGlite.create({ dataDir, extensions: { pg_trgm } })
  }
  rmSync(versionFile, { force: true })
  rmSync(dataDir, { recursive: true, force: true })
  mkdirSync(folder, { recursive: true })
  const client = await create(dataDir)
  writeFileSync(versionFile, version)
  return client
}

export type Database = Awaited<ReturnType<typeof openDatabase>>['db']

/** The service's database: kept in the folder, or in memory without one. */
export async function openDatabase(folder?: string) {
  const client = folder ? await openStored(folder) : await create()
  const db = drizzle({ client, schema: { ...qnvSchema, branchRelations, episodeRelations } })
  return { db, close: () => client.close() }
}
