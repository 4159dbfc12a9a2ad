// npm run schema: writes service/database/schema.sql, with which the local service creates its database.
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { generateDrizzleJson, generateMigration } from 'drizzle-kit/api'
import { is } from 'drizzle-orm'
import { getTableConfig, PgEnumColumn, PgTable } from 'drizzle-orm/pg-core'
import { morvelatv } from '@/contract/database/base'
import { qnvSchema } from '@/contract/database/schema'
import { viewerTables } from '../service/database/viewerTables'

export async function makeSchema() {
  const contractTables = Object.values(qnvSchema).filter((member) => is(member, PgTable))
  // Some of the viewers' tables are only in the local service, not in the contract.
  const tables = [...new Set([...contractTables, ...viewerTables.map(({ table }) => table)])]
  const enums = tables.flatMap((table) =>
    getTableConfig(table).columns.flatMap((column) => (is(column, PgEnumColumn) ? [column.enum] : [])),
  )
  const parts = { ...[morvelatv, ...new Set(enums), ...tables] }
  const statements = await generateMigration(generateDrizzleJson({}), generateDrizzleJson(parts))
  const schema = ['CREATE EXTENSION IF NOT EXISTS pg_trgm;', ...statements, ''].join('\n')
  // drizzle-kit removes the schema's name from every type that starts with "time", as if it were a built-in one.
  return schema.replaceAll(' time_for_notification ', ' "morvelatv"."time_for_notification" ')
}

if (require.main === module) {
  makeSchema().then((schema) => writeFileSync(join(__dirname, '../service/database/schema.sql'), schema))
}
