import { z } from 'zod'
import { timeForNotification } from '../../database/pushes'
import { language } from '../../values'

/** Matches a time such as "2026-12-31 18:30", without a time zone. */
export const scheduledForRegex = /^[0-9]{4}-[0-9]{2}-[0-9]{2} [0-9]{2}:[0-9]{2}$/

export const PushNotificationPayload = z.object({
  title: z.string(),
  subtitle: z.string().optional(),
  body: z.string(),
  language,
  os: z.enum(['all', 'ios', 'android']),
  internalName: z.string().optional(),
  /** The recipient, if `mode` is "single". */
  userId: z.string().optional(),
  scheduledFor: z.string().regex(scheduledForRegex, 'Invalid format').optional(),
  scheduledForTZMode: z.enum(timeForNotification),
  mode: z.enum(['mass', 'single']),
})
