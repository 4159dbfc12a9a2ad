// Writes service/database/schema.sql, from which the local service creates its database.
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { generateDrizzleJson, generateMigration } from 'drizzle-kit/api'
import { is } from 'drizzle-orm'
import { getTableConfig, PgEnumColumn, PgTable } from 'drizzle-orm/pg-core'
import { morvelatv } from '@/contract/database/base'
import { qnvSchema } from '@/contract/database/schema'
import { viewerTables } from '../service/viewerTables'

export async function makeSchema() {
  const shared = Object.values(qnvSchema).filter((member) => is(member, PgTable))
  // The service has some of its own beside them.
  const tables = [...new Set([...shared, ...viewerTables.map(({ table }) => table)])]
  const enums = tables.flatMap((table) =>
    getTableConfig(table).columns.flatMap((column) => (is(column, PgEnumColumn) ? [column.enum] : [])),
  )
  const parts = { ...[morvelatv, ...new Set(enums), ...tables] }
  const statements = await generateMigration(generateDrizzleJson({}), generateDrizzleJson(parts))
  const text = ['CREATE EXTENSION IF NOT EXISTS pg_trgm;', ...statements, ''].join('\n')
  // drizzle-kit takes every type that begins with "time" for a built-in one and drops its schema.
  return text.replaceAll(' time_for_notification ', ' "morvelatv"."time_for_notification" ')
}

if (require.main === module) {
  makeSchema().then((text) => writeFileSync(join(__dirname, '../service/database/schema.sql'), text))
}
