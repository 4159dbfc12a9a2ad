import { c } from '../builder'
import { nullable, record, truth } from '../readers'
import type { Accepted } from '../records/accepted'
import { TransferBody } from '../records/transfer'
import { SignInTimesBody, type UserRecord } from '../records/user'
import { UserDeviceBody } from '../records/userDevice'
import { namedUserQuery } from '../values'

export const userRouter = c.router(
  {
    getDBUserMetadata: {
      summary: 'get metadata for the user from DB',
      method: 'GET',
      path: '/',
      pathParams: () => namedUserQuery,
      responses: { 200: c.type<UserRecord | null>(nullable(record({}))) },
      deprecated: true,
    },
    saveUserDevice: {
      summary: 'Save user device info',
      method: 'POST',
      path: '/save-device-device',
      pathParams: () => namedUserQuery,
      body: () => UserDeviceBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    saveMetadata: {
      summary: 'Save user metadata',
      method: 'POST',
      path: '/save-metadata',
      pathParams: () => namedUserQuery,
      body: () => SignInTimesBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    registerPushToken: {
      summary: 'Register user push token',
      method: 'POST',
      path: '/register-push-token',
      pathParams: () => namedUserQuery,
      body: () => UserDeviceBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    transferCoinsAndProgress: {
      summary: 'Transfer coins',
      method: 'POST',
      path: '/transfer-coins-and-progress',
      pathParams: () => namedUserQuery,
      body: () => TransferBody,
      responses: {
        200: c.type<Accepted & { didTransfer: boolean }>(record({ success: truth, didTransfer: truth })),
      },
      deprecated: true,
    },
  },
  { pathPrefix: '/user/:userId' },
)
