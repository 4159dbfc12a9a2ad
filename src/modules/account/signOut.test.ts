import { signIn } from '@/client/signIn'
import { iterableInitializer } from '@/modules/crm'
import { forgetViewerParameters } from '@/platform/services/attribution'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { setQueuedDeeplinkPendingConsent } from '@/state/slices/sessionSlice'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { deleteAccount, handleSignOut } from './signOut'

jest.mock('@/client/signIn', () => ({
  signIn: { currentUser: jest.fn(), signOut: jest.fn(), signOutIfAccountIsGone: jest.fn() },
}))

jest.mock('@/platform/services/attribution')

/** The status of the service's responses. Undefined simulates a lost connection. */
let status: number | undefined
let steps: string[]

beforeEach(() => {
  status = 200
  steps = []
  jest.mocked(signIn.signOutIfAccountIsGone).mockResolvedValue(false)
  localStorage.remove('bypassBackupUserId')
  localStorage.remove('shouldFinalizeOnboardingForNewUser')
  localStorage.save('viewerId', 'anna')
  store.dispatch(setUser({ userId: 'anna', providerData: [{}] } as UserRecord))
  store.dispatch(setLanguage('de'))
  store.dispatch(setQueuedDeeplinkPendingConsent({ params: { slug: 'moonbound' } }))
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    const path = String(url).split('/').at(-1) ?? ''
    if (path !== 'track-event') steps.push(path)
    if (!status) throw new TypeError('Failed to fetch')
    return new Response('', { status })
  })
  // The device must be disabled in the CRM, or the next viewer would receive this viewer's messages.
  jest.spyOn(iterableInitializer, 'disableDevice').mockImplementation(() => void steps.push('CRM'))
  // The advertising partners must forget this viewer's e-mail address.
  jest.mocked(forgetViewerParameters).mockImplementation(() => void steps.push('partners'))
  jest.mocked(signIn.signOut).mockImplementation(async () => {
    steps.push(localStorage.get('bypassBackupUserId') ? 'provider' : 'provider too early')
  })
})

function expectSignedOut() {
  const { user, persistedLocalData, session } = store.getState()
  expect(user).toMatchObject({ userId: '', providerData: [] })
  expect(persistedLocalData.language).toBe('en')
  expect(session.queuedDeeplinkPendingConsent).toBeUndefined()
  expect(localStorage.get('viewerId')).toBe('')
  // Because of this value, the next launch creates a new viewer instead of restoring the previous one.
  expect(localStorage.get('bypassBackupUserId')).toBe(true)
}

function expectSignedIn() {
  const { user, persistedLocalData, session } = store.getState()
  expect(user).toMatchObject({ userId: 'anna', status: 'signedIn' })
  expect(persistedLocalData.language).toBe('de')
  expect(session.queuedDeeplinkPendingConsent).toBeDefined()
  expect(localStorage.get('viewerId')).toBe('anna')
  // If this were set, the viewer could not be restored after losing their session.
  expect(localStorage.get('bypassBackupUserId')).toBeUndefined()
  expect(localStorage.get('shouldFinalizeOnboardingForNewUser')).toBeUndefined()
}

test.each([
  { name: 'a sign-out', leave: () => handleSignOut(), status: 200, request: 'sign-out-user-device' },
  {
    name: 'a sign-out with an error status',
    leave: () => handleSignOut(),
    status: 500,
    request: 'sign-out-user-device',
  },
  { name: 'a deletion', leave: deleteAccount, status: 200, request: 'request-deletion' },
  {
    name: 'a deletion whose response is lost',
    leave: deleteAccount,
    status: undefined,
    isGone: true,
    request: 'request-deletion',
  },
])("clears the viewer's data after $name", async ({ leave, request, isGone = false, ...response }) => {
  status = response.status
  jest.mocked(signIn.signOutIfAccountIsGone).mockResolvedValue(isGone)
  await leave()
  expect(steps).toEqual([request, 'provider', 'CRM', 'partners'])
  expectSignedOut()
  expect(localStorage.get('shouldFinalizeOnboardingForNewUser')).toBe(true)
})

test.each([
  { name: 'a sign-out without a response', leave: () => handleSignOut(), status: undefined },
  { name: 'a deletion without a response', leave: deleteAccount, status: undefined },
  { name: 'a deletion with status 500', leave: deleteAccount, status: 500 },
  { name: 'a deletion with status 404', leave: deleteAccount, status: 404 },
])('changes nothing after $name', async ({ leave, ...response }) => {
  status = response.status
  await expect(leave()).rejects.toBeInstanceOf(Error)
  expect(steps).toHaveLength(1)
  expectSignedIn()
})

test('rejects with the error of the sign-in provider, and changes nothing', async () => {
  const refusal = new Error('refused')
  jest.mocked(signIn.signOut).mockRejectedValue(refusal)
  await expect(handleSignOut()).rejects.toBe(refusal)
  expectSignedIn()
})

test('shows the onboarding to the next viewer if requested', async () => {
  await handleSignOut({ resetOnboarding: true })
  expect(localStorage.get('shouldFinalizeOnboardingForNewUser')).toBeUndefined()
})
