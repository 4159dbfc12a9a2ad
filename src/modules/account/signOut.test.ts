import { signIn } from '@/client/signIn'
import { iterableInitializer } from '@/modules/crm'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { setQueuedDeeplinkPendingConsent } from '@/state/slices/sessionSlice'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { deleteAccount, handleSignOut } from './signOut'

jest.mock('@/client/signIn', () => ({
  signIn: { currentUser: jest.fn(), signOut: jest.fn(), signOutIfAccountIsGone: jest.fn() },
}))

/** What the service answers; no status stands for a lost connection. */
let status: number | undefined
/** What happened, in its order. */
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
  // Otherwise the next viewer would get this one's messages.
  jest.spyOn(iterableInitializer, 'disableDevice').mockImplementation(() => void steps.push('CRM'))
  jest.mocked(signIn.signOut).mockImplementation(async () => {
    steps.push(localStorage.get('bypassBackupUserId') ? 'provider' : 'provider too early')
  })
})

function expectNobody() {
  const { user, persistedLocalData, session } = store.getState()
  expect(user).toMatchObject({ userId: '', providerData: [] })
  expect(persistedLocalData.language).toBe('en')
  expect(session.queuedDeeplinkPendingConsent).toBeUndefined()
  expect(localStorage.get('viewerId')).toBe('')
  // The provider's report of no user may be read after all this.
  expect(localStorage.get('bypassBackupUserId')).toBe(true)
}

function expectStillThere() {
  const { user, persistedLocalData, session } = store.getState()
  expect(user).toMatchObject({ userId: 'anna', status: 'signedIn' })
  expect(persistedLocalData.language).toBe('de')
  expect(session.queuedDeeplinkPendingConsent).toBeDefined()
  expect(localStorage.get('viewerId')).toBe('anna')
  // Whoever loses their sign-in later comes back as themselves.
  expect(localStorage.get('bypassBackupUserId')).toBeUndefined()
  expect(localStorage.get('shouldFinalizeOnboardingForNewUser')).toBeUndefined()
}

test.each([
  { name: 'a sign-out', leave: () => handleSignOut(), status: 200, request: 'sign-out-user-device' },
  {
    name: 'a sign-out that the service refuses',
    leave: () => handleSignOut(),
    status: 500,
    request: 'sign-out-user-device',
  },
  { name: 'a deletion', leave: deleteAccount, status: 200, request: 'request-deletion' },
  {
    name: 'a deletion whose answer is lost',
    leave: deleteAccount,
    status: undefined,
    isGone: true,
    request: 'request-deletion',
  },
])('$name leaves nobody behind', async ({ leave, request, isGone = false, ...answer }) => {
  status = answer.status
  jest.mocked(signIn.signOutIfAccountIsGone).mockResolvedValue(isGone)
  await leave()
  expect(steps).toEqual([request, 'provider', 'CRM'])
  expectNobody()
  expect(localStorage.get('shouldFinalizeOnboardingForNewUser')).toBe(true)
})

test.each([
  { name: 'a sign-out without an answer', leave: () => handleSignOut(), status: undefined },
  { name: 'a deletion without an answer', leave: deleteAccount, status: undefined },
  { name: 'a deletion that fails', leave: deleteAccount, status: 500 },
  { name: 'a refused deletion', leave: deleteAccount, status: 404 },
])('$name changes nothing', async ({ leave, ...answer }) => {
  status = answer.status
  await expect(leave()).rejects.toBeInstanceOf(Error)
  expect(steps).toHaveLength(1)
  expectStillThere()
})

test('a provider that refuses is told, and nothing is lost', async () => {
  const refusal = new Error('refused')
  jest.mocked(signIn.signOut).mockRejectedValue(refusal)
  await expect(handleSignOut()).rejects.toBe(refusal)
  expectStillThere()
})

test('the next viewer may be meant to see the first run', async () => {
  await handleSignOut({ resetOnboarding: true })
  expect(localStorage.get('shouldFinalizeOnboardingForNewUser')).toBeUndefined()
})
