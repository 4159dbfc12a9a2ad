import { z } from 'zod'
import { c } from '../builder'
import { anyValue, boolean, dateString, nullable, object, optional } from '../readers'
import type { SuccessResponse } from '../records/successResponse'
import { type QNVTransferResult, TransferBody } from '../records/transfer'
import {
  type AdvertisingPartnerIds,
  type ClientUserMetadata,
  type Geolocation,
  SignInTimesBody,
  type UserRecord,
} from '../records/user'
import { UserDeviceBody } from '../records/userDevice'
import { emailVerificationVariants } from '../testVariants'

/** These routes read and change the user whose ID token the request contains. */
export const userRouter = c.router(
  {
    saveUserDevice: {
      summary: 'Save user device info',
      method: 'POST',
      path: '/save-device-device',
      body: () => UserDeviceBody,
      responses: { 201: 'Success' },
    },
    finalizeOnboarding: {
      summary: 'Finalize onboarding',
      method: 'POST',
      path: '/finalize-onboarding',
      body: () => z.object({ deviceId: z.string(), didCompleteOnboarding: z.boolean() }),
      responses: { 201: 'Success' },
    },
    getDBUserMetadata: {
      summary: 'Get *all* metadata for the user from DB',
      method: 'GET',
      path: '/db-metadata',
      responses: { 200: c.type<UserRecord | null>(nullable(object({}))) },
    },
    getFacebookIds: {
      summary: 'Get Facebook IDs for the user',
      method: 'GET',
      path: '/facebook-ids',
      query: () => z.object({ adId: z.string() }),
      responses: {
        200: c.type<AdvertisingPartnerIds>(
          object({ fbIds: optional(object<NonNullable<AdvertisingPartnerIds['fbIds']>>({})) }),
        ),
      },
    },
    getGeolocation: {
      summary: 'Get geolocation info for the user',
      method: 'GET',
      path: '/geolocation',
      responses: { 200: c.type<Geolocation>(object({ geo: object<Geolocation['geo']>({}) })) },
    },
    getClientDbUserMetadata: {
      summary: 'Get client-safe metadata for the user from DB',
      method: 'GET',
      path: '/client-db-metadata',
      responses: {
        200: c.type<ClientUserMetadata>(object({ createdAt: optional(nullable(dateString)) })),
      },
    },
    saveMetadata: {
      summary: 'Save user metadata',
      method: 'POST',
      path: '/save-metadata',
      body: () => SignInTimesBody,
      responses: { 201: 'Success' },
    },
    registerPushToken: {
      summary: 'Register user push token',
      method: 'POST',
      path: '/register-push-token',
      body: () => UserDeviceBody,
      responses: { 201: 'Success' },
    },
    transferCoinsAndProgress: {
      summary: 'Transfer coins',
      method: 'POST',
      path: '/transfer-coins-and-progress',
      body: () => TransferBody,
      responses: {
        200: c.type<SuccessResponse & { didTransfer: boolean }>(
          object({ success: boolean, didTransfer: boolean }),
        ),
      },
    },
    transferUser: {
      summary: 'Transfer User',
      method: 'POST',
      path: '/transfer',
      body: () => TransferBody,
      responses: {
        200: c.type<SuccessResponse & { result: QNVTransferResult }>(
          object({
            success: boolean,
            result: object<QNVTransferResult>({
              coins: object<QNVTransferResult['coins']>({ success: boolean }),
              progress: object<QNVTransferResult['progress']>({
                success: boolean,
                progressUpdates: anyValue,
              }),
            }),
          }),
        ),
      },
    },
    handleEmailVerification: {
      summary: 'Handle email verification',
      method: 'POST',
      path: '/handle-email-verification',
      body: () =>
        z.object({
          resend: z.boolean(),
          overrideVariant: z.enum(emailVerificationVariants).optional(),
          email: z.email().optional(),
        }),
      responses: { 200: 'ok' },
    },
    isEmailAvailable: {
      summary: 'Tells whether an address is free for a new account',
      method: 'POST',
      path: '/is-email-available',
      body: () => z.object({ email: z.email() }),
      responses: { 200: c.type<{ isEmailAvailable: boolean }>(object({ isEmailAvailable: boolean })) },
    },
    verifyEmail: {
      summary: 'Verify email',
      method: 'GET',
      path: '/verify-email',
      isPublic: true,
      /** The single-use token from the link in the verification e-mail. */
      query: () => z.object({ token: z.string().optional() }),
      responses: { 302: 'ok' },
    },
    validateDeviceTime: {
      summary: 'Validates device time matches server time',
      method: 'GET',
      path: '/validate-device-time',
      /** Current time of the device's clock, in ms since the epoch. */
      query: () => z.object({ currentDeviceUnixTime: z.coerce.number<number>() }),
      responses: { 200: c.type<{ isValidDeviceTime: boolean }>(object({ isValidDeviceTime: boolean })) },
    },
    signOutUserDevice: {
      summary: 'Sign out user from device (called on logout)',
      method: 'PATCH',
      path: '/sign-out-user-device',
      body: () => z.object({ deviceId: z.string() }),
      responses: { 200: 'Success' },
    },
    requestDeletion: {
      summary: "Delete the user's account and everything that is kept of them",
      method: 'POST',
      path: '/request-deletion',
      body: c.noBody(),
      responses: { 200: 'Success' },
    },
  },
  { pathPrefix: '/user' },
)
