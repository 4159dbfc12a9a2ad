import { z } from 'zod'
import { c } from '../builder'
import { morvelaTVSupportedLanguageCodes } from '../languageCodes'
import { listOf, nonEmptyString, number, object, oneOf, optional } from '../readers'
import type { UnlockedEpisodeEntry } from '../records/wallet'
import { requiredString, requiredUserQuery, timezoneOffset, userQuery } from '../values'

interface DeviceUser {
  userId: string
  firebaseProjectId?: string | null
  didCompleteOnboarding?: boolean | null
}

export const userRouter = c.router(
  {
    getToken: {
      summary: 'Get auth token from userID',
      method: 'GET',
      path: '/get-token',
      isPublic: true,
      query: () => requiredUserQuery,
      responses: { 200: c.type<{ token: string }>(object({ token: nonEmptyString })), 404: 'User Not Found' },
    },
    getUserFromDevice: {
      summary: 'Get userID from deviceID',
      method: 'GET',
      path: '/get-user-from-device',
      isPublic: true,
      query: () => z.object({ deviceId: requiredString }),
      responses: {
        200: c.type<DeviceUser>(object({ userId: nonEmptyString })),
        404: 'Not Found',
      },
    },
    saveUserDevice: {
      summary: 'Save user device info',
      method: 'POST',
      path: '/save-user-device',
      body: () =>
        z.object({
          userId: z.string(),
          deviceId: z.string(),
          deviceModel: z.string(),
          deviceType: z.string(),
          osName: z.string(),
          osVersion: z.string(),
        }),
      responses: { 201: 'Saved' },
      deprecated: true,
    },
    registerPushToken: {
      summary: 'Register user push token',
      method: 'POST',
      path: '/register-push-token',
      body: () =>
        z.object({
          deviceId: z.string(),
          visitorId: z.string(),
          token: z.string(),
          os: z.string(),
          source: z.string(),
          revoked: z.boolean(),
        }),
      responses: { 201: 'Success' },
      deprecated: true,
    },
    episodesUnlocked: {
      summary: 'Get all episodes a user has unlocked',
      method: 'GET',
      path: '/episodes-unlocked',
      query: () => userQuery,
      responses: {
        200: c.type<{ episodesUnlocked: UnlockedEpisodeEntry[] }>(
          object({
            episodesUnlocked: listOf(
              object<UnlockedEpisodeEntry>({
                episodeId: number,
                language: optional(oneOf(morvelaTVSupportedLanguageCodes)),
              }),
            ),
          }),
        ),
      },
    },
    updateTimezoneOffset: {
      summary: 'Updates the timezone offset for the user',
      method: 'POST',
      path: '/timezone-offset',
      query: () => userQuery,
      body: () => z.object({ timezoneOffset, deviceId: requiredString }),
      responses: { 200: 'ok' },
    },
  },
  { pathPrefix: '/user' },
)
