import { signIn } from '@/client/signIn'
import type { SignInUser } from '@/platform/signIn/signIn'
import { ensureDeviceIsSaved, saveUserDeviceData } from './saveUser'

jest.mock('@/client/signIn', () => ({ signIn: { currentUser: jest.fn(), idToken: jest.fn() } }))
jest.mock('@/analytics/trackInfo')
jest.mock('@/analytics/sendErrorToSentry')

let isReachable: boolean
let status: number
let asked: number

beforeEach(() => {
  jest.useFakeTimers()
  asked = 0
  status = 201
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    asked += 1
    if (!isReachable) throw new TypeError('Failed to fetch')
    return new Response('Success', { status })
  })
})

const comeAs = (uid: string, providerData: object[] = []) =>
  jest.mocked(signIn.currentUser).mockReturnValue({ uid, providerData } as SignInUser)

test('a device is saved until the service has answered, which a login needs no more', async () => {
  isReachable = false
  comeAs('one')
  const saved = saveUserDeviceData('one')
  await jest.advanceTimersByTimeAsync(1500)
  expect(asked).toBe(2)
  isReachable = true
  await jest.advanceTimersByTimeAsync(10_000)
  await saved
  expect(asked).toBe(3)
  await ensureDeviceIsSaved()
  expect(asked).toBe(3)
})

test('an anonymous viewer whose device is unknown can only log in when it gets known', async () => {
  isReachable = false
  comeAs('two')
  void saveUserDeviceData('two')
  await expect(ensureDeviceIsSaved()).rejects.toMatchObject({ code: 'auth/network-request-failed' })
  isReachable = true
  await ensureDeviceIsSaved()
  const before = asked
  await jest.advanceTimersByTimeAsync(60_000)
  expect(asked).toBe(before)

  isReachable = false
  comeAs('account', [{}])
  await ensureDeviceIsSaved()
})

test.each([
  { refusal: 401, meaning: 'the provider had no token to give', isAskedAgain: true },
  { refusal: 400, meaning: 'the service will never take it', isAskedAgain: false },
])('a $refusal saves nothing: $meaning', async ({ refusal, isAskedAgain }) => {
  isReachable = true
  status = refusal
  const viewer = `refused with ${refusal}`
  comeAs(viewer)
  void saveUserDeviceData(viewer)
  await jest.advanceTimersByTimeAsync(1500)
  expect(asked).toBe(isAskedAgain ? 2 : 1)
  const login = ensureDeviceIsSaved()
  if (isAskedAgain) await expect(login).rejects.toMatchObject({ code: 'auth/network-request-failed' })
  else await login

  status = 201
  const before = asked
  await ensureDeviceIsSaved()
  await ensureDeviceIsSaved()
  expect(asked).toBe(before + 1)
})
