import { c } from '../builder'
import { boolean, nullable, object } from '../readers'
import type { SuccessResponse } from '../records/successResponse'
import { TransferBody } from '../records/transfer'
import { SignInTimesBody, type UserRecord } from '../records/user'
import { UserDeviceBody } from '../records/userDevice'
import { requiredUserQuery } from '../values'

export const userRouter = c.router(
  {
    getDBUserMetadata: {
      summary: 'get metadata for the user from DB',
      method: 'GET',
      path: '/',
      pathParams: () => requiredUserQuery,
      responses: { 200: c.type<UserRecord | null>(nullable(object({}))) },
      deprecated: true,
    },
    saveUserDevice: {
      summary: 'Save user device info',
      method: 'POST',
      path: '/save-device-device',
      pathParams: () => requiredUserQuery,
      body: () => UserDeviceBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    saveMetadata: {
      summary: 'Save user metadata',
      method: 'POST',
      path: '/save-metadata',
      pathParams: () => requiredUserQuery,
      body: () => SignInTimesBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    registerPushToken: {
      summary: 'Register user push token',
      method: 'POST',
      path: '/register-push-token',
      pathParams: () => requiredUserQuery,
      body: () => UserDeviceBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    transferCoinsAndProgress: {
      summary: 'Transfer coins',
      method: 'POST',
      path: '/transfer-coins-and-progress',
      pathParams: () => requiredUserQuery,
      body: () => TransferBody,
      responses: {
        200: c.type<SuccessResponse & { didTransfer: boolean }>(
          object({ success: boolean, didTransfer: boolean }),
        ),
      },
      deprecated: true,
    },
  },
  { pathPrefix: '/user/:userId' },
)
