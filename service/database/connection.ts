import type { Database } from './open'

/** The database itself, or a transaction in it. */
export type Connection = Omit<Database, '$client'>
