import { and, desc, eq } from 'drizzle-orm'
import { userDevice } from '@/contract/database/users'
import type { Handlers } from '../contractServer'
import { chooseMarketingMails, findMarketingStatus, trackEvent, updateProfile } from '../otherServices/crm'
import { saveDevice } from '../viewers/devices'

export const messaging = {
  'v3.user.registerPushToken': async ({ body, viewer }, service) => {
    await saveDevice(service, viewer.id, body)
    return { status: 201, body: 'Success' }
  },
  'v1.iterableWrapper.pushTrackEvent': async ({ body, viewer }, { database }) => {
    await trackEvent(database, viewer.id, body)
    return { status: 200, body: { success: true } }
  },
  'v2.iterableWrapper.pushUpdateUserData': async ({ body, viewer }, { database }) => {
    await updateProfile(database, viewer.id, body.dataFields)
    return { status: 200, body: { success: true } }
  },
  'v1.profile.subscribeToMarketingEmails': async ({ body, viewer }, { database }) => {
    await chooseMarketingMails(database, viewer.id, body)
    return { status: 204, body: undefined }
  },
  'v1.profile.marketingChannelSubscribeStatus': async ({ viewer }, { database }) => ({
    status: 200,
    body: { value: await findMarketingStatus(database, viewer.id) },
  }),
  // Returns only the IP address, because finding the viewer's location would need an outside service.
  'v3.user.getGeolocation': ({ request }) => ({ status: 200, body: { geo: { ip: request.ip } } }),
  'v3.user.getFacebookIds': async ({ query, viewer }, { database }) => {
    const [fbIds] = await database
      .select({ fbclid: userDevice.fbclid, fbpid: userDevice.fbpid })
      .from(userDevice)
      .where(and(eq(userDevice.userId, viewer.id), eq(userDevice.adId, query.adId)))
      .orderBy(desc(userDevice.updatedAt))
      .limit(1)
    return { status: 200, body: { fbIds } }
  },
} satisfies Handlers
