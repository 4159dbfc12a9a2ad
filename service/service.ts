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
  /** Viewers by verified ID token. This cache avoids verifying the same token with every request. */
  viewers: Map<string, Promise<Viewer>>
  deletions: Deletions
  /** Returns the service's time. Use it instead of `Date.now()`, because tests can change it. */
  now: () => Date
  isDeveloperCode: (code: unknown) => Promise<boolean>
  /** The service's own URL, without a slash at the end. */
  url: string
}
