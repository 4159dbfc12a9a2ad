import { z } from 'zod'
import { c } from '../builder'
import { SignInTimesBody } from '../records/user'
import { UserDeviceBody } from '../records/userDevice'
import { accepted, namedUserQuery } from '../values'

const pathParams = namedUserQuery

export const userRouter = c.router(
  {
    getDBUserMetadata: {
      summary: 'get metadata for the user from DB',
      method: 'GET',
      path: '/',
      pathParams,
      responses: { 200: c.type<unknown>() },
      deprecated: true,
    },
    saveUserDevice: {
      summary: 'Save user device info',
      method: 'POST',
      path: '/save-device-device',
      pathParams,
      body: UserDeviceBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    saveMetadata: {
      summary: 'Save user metadata',
      method: 'POST',
      path: '/save-metadata',
      pathParams,
      body: SignInTimesBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    registerPushToken: {
      summary: 'Register user push token',
      method: 'POST',
      path: '/register-push-token',
      pathParams,
      body: UserDeviceBody,
      responses: { 201: 'Success' },
      deprecated: true,
    },
    transferCoinsAndProgress: {
      summary: 'Transfer coins',
      method: 'POST',
      path: '/transfer-coins-and-progress',
      pathParams,
      body: z.object({ fromUserId: z.string() }),
      responses: { 200: accepted.extend({ didTransfer: z.boolean() }) },
      deprecated: true,
    },
  },
  { pathPrefix: '/user/:userId' },
)
