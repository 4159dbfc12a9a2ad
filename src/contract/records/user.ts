import { z } from 'zod'
import type { user } from '../database/users'

type Sent<Row> = {
  [Field in keyof Row]: Row[Field] extends Date | null ? string | Exclude<Row[Field], Date> : Row[Field]
}

/** The user's whole row. Times travel as text. */
export type UserRecord = Sent<typeof user.$inferSelect>

/** What the app may know of its user's row. Times travel as ISO 8601 text. */
export interface ClientUserMetadata {
  emailVerificationSentAt?: string | null
  emailVerifiedAt?: string | null
  createdAt?: string | null
}

export interface Geolocation {
  geo: { ip: string; city?: string; countryCode?: string; regionCode?: string; postalCode?: string }
}

export interface AdvertisingPartnerIds {
  fbIds?: { fbclid?: string | null; fbpid?: string | null }
}

const text = z.string().optional()

/** The sign-in provider's own times of the user. */
export const SignInTimesBody = z.object({ creationTime: text, lastSignInTime: text })
