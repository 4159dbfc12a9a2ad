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

/** All tables with viewers' data, and the columns with a viewer's id. Used to delete or copy this data. */
export const viewerTables = [...Object.values(qnvSchema), emailLink, crmProfile, crmEvent]
  .filter((member) => is(member, PgTable))
  .map((table) => ({ table, columns: listViewerColumns(table) }))
  .filter(({ columns }) => columns.length > 0)
