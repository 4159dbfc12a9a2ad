import { and, desc, eq } from 'drizzle-orm'
import { user, userDevice } from '@/contract/database/users'
import type { Handlers } from '../contractServer'
import { deleteViewer } from '../viewers/deletion'
import { isSignedInOn, saveDevice } from '../viewers/devices'
import { redeemEmailToken, sendEmailToken } from '../viewers/emailVerification'
import { transferUser } from '../viewers/transfer'

/** Parses a date in the format of `toUTCString()`, which the sign-in SDK uses. Some accounts have no date. */
function parseTime(value: string | undefined) {
  const time = new Date(value ?? '')
  return Number.isNaN(time.getTime()) ? undefined : time
}

export const account = {
  'v1.user.getUserFromDevice': async ({ query }, { database }) => {
    const [device] = await database
      .select()
      .from(userDevice)
      .where(isSignedInOn(query.deviceId))
      .orderBy(desc(userDevice.updatedAt))
      .limit(1)
    if (!device) return { status: 404, body: 'Not Found' }
    const { userId, firebaseProjectId, didCompleteOnboarding } = device
    return { status: 200, body: { userId, firebaseProjectId, didCompleteOnboarding } }
  },
  'v1.user.getToken': async ({ query: { userId }, deviceId, isDeveloper }, { database, accounts }) => {
    const [device] = await database
      .select({ id: userDevice.id })
      .from(userDevice)
      .where(and(eq(userDevice.userId, userId), isSignedInOn(deviceId)))
    const [account] = await database.select({ id: user.id }).from(user).where(eq(user.id, userId))
    if (!account || !((deviceId && device) || isDeveloper)) return { status: 404, body: 'User Not Found' }
    return { status: 200, body: { token: accounts.createCustomToken(userId) } }
  },
  'v3.user.saveUserDevice': async ({ body, viewer }, service) => {
    await saveDevice(service, viewer.id, body)
    return { status: 201, body: 'Success' }
  },
  'v3.user.saveMetadata': async ({ body, viewer }, { database, now }) => {
    const times = {
      creationTime: parseTime(body.creationTime),
      lastSignInTime: parseTime(body.lastSignInTime),
    }
    await database
      .update(user)
      .set({ ...times, updatedAt: now() })
      .where(eq(user.id, viewer.id))
    return { status: 201, body: 'Success' }
  },
  'v3.user.getClientDbUserMetadata': async ({ viewer }, { database }) => {
    const [row] = await database.select().from(user).where(eq(user.id, viewer.id))
    return {
      status: 200,
      body: {
        emailVerificationSentAt: row?.emailVerificationSentAt?.toISOString(),
        emailVerifiedAt: row?.emailVerifiedAt?.toISOString(),
        createdAt: row?.createdAt.toISOString(),
      },
    }
  },
  'v3.user.handleEmailVerification': async ({ body, viewer }, { database, outbox, now, url }) => {
    const [row] = await database.select().from(user).where(eq(user.id, viewer.id))
    const email = body.email ?? viewer.email
    const isDue = !row?.emailVerifiedAt && (body.resend || !row?.emailVerificationSentAt)
    const send = (token: string) =>
      outbox.send({
        to: email ?? '',
        subject: 'Verify your e-mail address',
        text: `Open this link to verify your address and get your coins:\n${url}/api/qnv/v3/user/verify-email?token=${token}`,
      })
    if (email && isDue && (await sendEmailToken(database, { userId: viewer.id, email, now: now(), send }))) {
      await database.update(user).set({ emailVerificationSentAt: now() }).where(eq(user.id, viewer.id))
    }
    return { status: 200, body: 'ok' }
  },
  'v3.user.isEmailAvailable': async ({ body }, { accounts }) => ({
    status: 200,
    body: { isEmailAvailable: !(await accounts.findByEmail(body.email)) },
  }),
  'v3.user.verifyEmail': async ({ query }, { database: db, accounts, now, url }) => {
    const token = query.token ?? ''
    const outcome = await redeemEmailToken({ db, token, now: now(), findAccount: accounts.findById })
    const page = `${url}/address-verified?${new URLSearchParams({ outcome })}`
    return { status: 302, body: 'ok', headers: { location: page } }
  },
  'v3.user.transferUser': async ({ body, viewer, deviceId }, service) => ({
    status: 200,
    body: await transferUser(service, { from: body.fromUserId, to: viewer.id, deviceId }),
  }),
  'v3.user.signOutUserDevice': async ({ body, viewer }, { database, now }) => {
    await database
      .update(userDevice)
      .set({ signedOutAt: now(), updatedAt: now() })
      .where(and(eq(userDevice.userId, viewer.id), eq(userDevice.deviceId, body.deviceId)))
    return { status: 200, body: 'Success' }
  },
  'v3.user.requestDeletion': async ({ viewer, request }, service) => {
    await service.deletions.delete(request, viewer.id, () => deleteViewer(service, viewer.id))
    return { status: 200, body: 'Success' }
  },
  'v3.user.finalizeOnboarding': async ({ body, viewer }, service) => {
    await saveDevice(service, viewer.id, body)
    return { status: 201, body: 'Success' }
  },
} satisfies Handlers
