import { z } from 'zod'

export const dataFields = z.record(z.string(), z.unknown())

export const IterableTrackEventSchema = z.object({
  eventName: z.string(),
  campaignId: z.number().optional(),
  createNewFields: z.boolean().optional(),
  createdAt: z.number().optional(),
  dataFields: dataFields.optional(),
  id: z.string().optional(),
  templateId: z.number().optional(),
})

const text = z.string().optional()

/** A user's profile in the CRM. */
export const IterableProfileSchema = z.object({
  userId: z.string(),
  redisIdentifier: z.string().nullish(),
  email: z.string().nullish(),
  language: text,
  platform: text,
  lastScreenString: text,
  isCrmBackendControlGroup: z.boolean().nullish(),
  timeZone: z.string().nullish(),
  lastActive: text,
  storeCountryCode: text,
  regionCode: text,
  coinsBalance: z.number().optional(),
  coinsBalanceOrvane: z.number().optional(),
  firstInstallDate: text,
  lastActiveSeries: z.number().optional(),
  emailVerified: z.boolean().nullish(),
  appVersion: text,
  origin: text,
})
export type IterableProfile = z.infer<typeof IterableProfileSchema>
