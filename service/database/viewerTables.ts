import { type Column, getTableColumns, is } from 'drizzle-orm'
import { PgTable } from 'drizzle-orm/pg-core'
import { qnvSchema } from '@/contract/database/schema'
import { user } from '@/contract/database/users'
import { crmEvent, crmProfile } from '../otherServices/crm'
import { emailLink } from '../viewers/emailVerification'

function listViewerColumns(table: PgTable): Column[] {
  if (table === user) return [user.id]
  const columns: Record<string, Column> = getTableColumns(table)
  return ['userId', 'sourceUserId', 'targetUserId'].flatMap((name) => columns[name] ?? [])
}

/** All tables with data of viewers, and their columns with the viewer's id: for deletions, resets and migrations. */
export const viewerTables = [...Object.values(qnvSchema), emailLink, crmProfile, crmEvent]
  .filter((member) => is(member, PgTable))
  .map((table) => ({ table, columns: listViewerColumns(table) }))
  .filter(({ columns }) => columns.length > 0)
