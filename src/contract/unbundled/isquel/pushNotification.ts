import { z } from 'zod'
import { timeForNotification } from '../../database/pushes'
import { language } from '../../values'

/** To the minute, without a zone. */
export const scheduledForRegex = /^[0-9]{4}-[0-9]{2}-[0-9]{2} [0-9]{2}:[0-9]{2}$/

export const PushNotificationPayload = z.object({
  title: z.string(),
  subtitle: z.string().optional(),
  body: z.string(),
  language,
  os: z.enum(['all', 'ios', 'android']),
  internalName: z.string().optional(),
  /** Whom the mode "single" addresses. */
  userId: z.string().optional(),
  scheduledFor: z.string().regex(scheduledForRegex, 'Invalid format').optional(),
  scheduledForTZMode: z.enum(timeForNotification),
  mode: z.enum(['mass', 'single']),
})
