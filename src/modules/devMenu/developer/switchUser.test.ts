import { signIn } from '@/client/signIn'
import { getCustomToken, handleSignOut } from '@/modules/account'
import { clearStore, setUser, type UserRecord } from '@/state/slices/userSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { changeUser, restoreUser } from './switchUser'

jest.mock('@/modules/account', () => ({ getCustomToken: jest.fn(), handleSignOut: jest.fn() }))
jest.mock('@/client/signIn', () => ({ signIn: { currentUser: jest.fn(), signInWithCustomToken: jest.fn() } }))
jest.mock('@/platform/signIn/signIn', () => ({ getAdditionalUserInfo: () => null }))
jest.mock('expo-router', () => ({ router: { push: (path: string) => mockOpened.push(path) } }))
let mockOpened: string[]

const readSecure = async () => [
  await secureStorage.get('userIdManuallyChangedTo'),
  await secureStorage.get('manuallyChangedPreviousUserId'),
]
const readStored = () => {
  const { userIdManuallyChangedTo, manuallyChangedPreviousUserId } = store.getState().persistedLocalData
  return [userIdManuallyChangedTo, manuallyChangedPreviousUserId]
}
const signInAs = (userId: string) =>
  store.dispatch(setUser({ userId, providerData: [] } as unknown as UserRecord))

/** The stored `userIdManuallyChangedTo` at the time of the sign-out, when `handleAuthState` reads it. */
let targetAtSignOut: unknown
/** The stored `manuallyChangedPreviousUserId` at the time of the sign-out. */
let previousAtSignOut: unknown

beforeEach(async () => {
  jest.clearAllMocks()
  mockOpened = []
  targetAtSignOut = undefined
  store.dispatch(clearStore())
  await secureStorage.clearAllSecureStorageItems()
  signInAs('own')
  jest.mocked(getCustomToken).mockResolvedValue('token')
  jest.mocked(handleSignOut).mockImplementation(async () => {
    ;[targetAtSignOut, previousAtSignOut] = await readSecure()
    store.dispatch(clearStore())
  })
  jest.mocked(signIn.signInWithCustomToken).mockImplementation(async () => {
    signInAs(String(targetAtSignOut))
    return { user: { uid: targetAtSignOut } } as never
  })
})

it('switches to another user and back, and then removes the stored ids', async () => {
  await changeUser('other')
  expect([targetAtSignOut, previousAtSignOut]).toEqual(['other', 'own'])
  expect(await readSecure()).toEqual(['other', 'own'])
  expect(readStored()).toEqual(['other', 'own'])
  expect(mockOpened).toEqual(['/dev-menu/restart'])

  await restoreUser()
  expect([targetAtSignOut, previousAtSignOut]).toEqual(['own', undefined])
  expect(await readSecure()).toEqual([undefined, undefined])
  expect(readStored()).toEqual([undefined, undefined])
  expect(mockOpened).toHaveLength(2)
})

it.each([
  { name: 'an empty id', target: '', token: 'token' },
  { name: 'the same id', target: 'own', token: 'token' },
  { name: 'an unknown user', target: 'other', token: null },
])('changes nothing for $name', async ({ target, token }) => {
  jest.mocked(getCustomToken).mockResolvedValue(token)
  await changeUser(target)
  expect(handleSignOut).not.toHaveBeenCalled()
  expect(await readSecure()).toEqual([undefined, undefined])
  expect(mockOpened).toEqual([])
})

it('keeps the previous user if switching back fails', async () => {
  await changeUser('other')
  jest.mocked(getCustomToken).mockResolvedValue(null)
  await restoreUser()
  expect(await readSecure()).toEqual(['other', 'own'])
})

it.each(['sign-out', 'sign-in'])('removes the stored ids if the %s fails', async (step) => {
  const failing = step === 'sign-out' ? handleSignOut : signIn.signInWithCustomToken
  jest.mocked(failing as jest.Mock).mockRejectedValue(new Error('refused'))
  await changeUser('other')
  expect(await readSecure()).toEqual([undefined, undefined])
  expect(readStored()).toEqual([undefined, undefined])
  expect(mockOpened).toEqual([])
})
