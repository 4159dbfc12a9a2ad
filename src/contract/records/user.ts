import { z } from 'zod'
import type { user } from '../database/users'

type Sent<Row> = {
  [Field in keyof Row]: Row[Field] extends Date | null ? string | Exclude<Row[Field], Date> : Row[Field]
}

/** The user's whole row. Times travel as text. */
export type UserRecord = Sent<typeof user.$inferSelect>

const time = z.iso.datetime().nullish()
const text = z.string().optional()

/** What the app may know of its user's row. Times travel as ISO 8601 text. */
export const clientUserMetadata = z.object({
  emailVerificationSentAt: time,
  emailVerifiedAt: time,
  createdAt: time,
})
export type ClientUserMetadata = z.infer<typeof clientUserMetadata>

export const geolocation = z.object({
  geo: z.object({ ip: z.string(), city: text, countryCode: text, regionCode: text, postalCode: text }),
})

export const advertisingPartnerIds = z.object({
  fbIds: z.object({ fbclid: z.string().nullish(), fbpid: z.string().nullish() }).optional(),
})

/** The sign-in provider's own times of the user. */
export const SignInTimesBody = z.object({ creationTime: text, lastSignInTime: text })
