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
  const tables = [...new Set([...contractTables, ...viewerTables.map(({ table }) => table)])]
  const enums = tables.flatMap((table) =>
    getTableConfig(table).columns.flatMap((column) => (is(column, PgEnumColumn) ? [column.enum] : [])),
  )
  const parts = { ...[morvelatv, ...new Set(enums), ...tables] }
  const statements = await generateMigration(generateDrizzleJson({}), generateDrizzleJson(parts))
  const sql = ['CREATE EXTENSION IF NOT EXISTS pg_trgm;', ...statements, ''].join('\n')
  // Workaround: drizzle-kit 0.31 mistakes this type for a built-in one, because its name starts with "time", and omits
  // the name of its schema.
  return sql.replaceAll(' time_for_notification ', ' "morvelatv"."time_for_notification" ')
}

if (require.main === module) {
  makeSchema().then((sql) => writeFileSync(join(__dirname, '../service/database/schema.sql'), sql))
}
