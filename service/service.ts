import type { Accounts } from './accounts'
import type { Catalogue } from './catalogue'
import type { Database } from './database/connect'
import type { Farewell } from './farewell'
import type { Flags } from './flags'
import type { Outbox } from './outbox'
import type { PasswordResets } from './passwordResets'

/** Who calls. */
export interface Viewer {
  id: string
  email: string | undefined
}

/** What handlers work with. */
export interface Service {
  database: Database
  catalogue: Catalogue
  accounts: Accounts
  flags: Flags
  outbox: Outbox
  passwordResets: PasswordResets
  /** By ID token, so that each is looked up once. */
  viewers: Map<string, Promise<Viewer>>
  farewell: Farewell
  /** Tests move this clock. */
  now: () => Date
  isDeveloperCode: (code: unknown) => Promise<boolean>
  /** Its own address, without a slash at the end. */
  url: string
}
