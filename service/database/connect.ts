import type { PGlite } from '@electric-sql/pglite'
import { drizzle } from 'drizzle-orm/pglite'
import { branchRelations, episodeRelations } from '@/contract/database/relations'
import { qnvSchema } from '@/contract/database/schema'

export const connect = (client: PGlite) =>
  drizzle({ client, schema: { ...qnvSchema, branchRelations, episodeRelations } })
export type Database = ReturnType<typeof connect>

/** Parameter type of functions that can run inside or outside a transaction. */
export type DatabaseOrTransaction = Omit<Database, '$client'>
