import type { Database } from './connect'

/** The database itself, or a transaction in it. */
export type Connection = Omit<Database, '$client'>
