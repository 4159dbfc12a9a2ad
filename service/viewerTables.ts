import { type Column, getTableColumns, is } from 'drizzle-orm'
import { PgTable } from 'drizzle-orm/pg-core'
import { qnvSchema } from '@/contract/database/schema'
import { user } from '@/contract/database/users'
import { emailLink } from './emailLinks'
import { crmEvent, crmProfile } from './messaging/crm'

function columnsWithViewers(table: PgTable): Column[] {
  if (table === user) return [user.id]
  const columns: Record<string, Column> = getTableColumns(table)
  return ['userId', 'sourceUserId', 'targetUserId'].flatMap((name) => columns[name] ?? [])
}

/** Every table that keeps something of viewers, with the columns that say of whom. */
export const viewerTables = [...Object.values(qnvSchema), emailLink, crmProfile, crmEvent]
  .filter((member) => is(member, PgTable))
  .map((table) => ({ table, columns: columnsWithViewers(table) }))
  .filter(({ columns }) => columns.length > 0)
