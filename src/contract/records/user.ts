import { z } from 'zod'
import type { user } from '../database/users'

type Serialized<Row> = {
  [Field in keyof Row]: Row[Field] extends Date | null ? string | Exclude<Row[Field], Date> : Row[Field]
}

/** A complete row of the user table. Times are ISO 8601 strings. */
export type UserRecord = Serialized<typeof user.$inferSelect>

/** The columns of the user table that the service sends to the app. Times are ISO 8601 strings. */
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

/** Times at which the sign-in provider created the account and last signed the viewer in. */
export const SignInTimesBody = z.object({ creationTime: text, lastSignInTime: text })
