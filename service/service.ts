import type { Database } from './database/connect'
import type { Flags } from './otherServices/flags'
import type { Outbox } from './outbox'
import type { Catalogue } from './series/catalogue'
import type { Accounts } from './signIn/accounts'
import type { PasswordResets } from './signIn/passwordResets'
import type { Deletions } from './viewers/deletion'

/** The viewer who sent a request. */
export interface Viewer {
  id: string
  email: string | undefined
}

/** Everything that route handlers use. `start.ts` creates it. */
export interface Service {
  database: Database
  catalogue: Catalogue
  accounts: Accounts
  flags: Flags
  outbox: Outbox
  passwordResets: PasswordResets
  /** A cache by ID token, so that each token is verified once. */
  viewers: Map<string, Promise<Viewer>>
  deletions: Deletions
  /** Use it in place of `Date.now()`: tests move this clock. */
  now: () => Date
  isDeveloperCode: (code: unknown) => Promise<boolean>
  /** The service's own URL, without a slash at the end. */
  url: string
}
