import { z } from 'zod'
import { c } from '../../builder'

const notification = {
  method: 'POST',
  body: () =>
    z.object({
      userId: z.string(),
      seriesId: z.string(),
      episodeNumber: z.string(),
      seriesTitle: z.string(),
      seriesSlug: z.string(),
      language: z.string(),
    }),
  responses: { 200: () => z.object({ message: z.string(), success: z.boolean().optional() }) },
} as const

/**
 * Routes that send notifications about an episode. They aren't part of `rootRouter`, because only servers that send
 * notifications mount them.
 */
export const episodeNotificationsRouter = c.router(
  {
    triggerReleaseNotification: {
      summary: 'Trigger episode release notification',
      path: '/trigger-release-notification',
      ...notification,
    },
    triggerReminderNotification: {
      summary: 'Trigger episode reminder notification',
      path: '/trigger-reminder-notification',
      ...notification,
    },
  },
  { pathPrefix: '/episode-notifications' },
)
