import { signIn } from '@/client/signIn'
import { resetRetryQueue } from '@/client/testRetryQueue'
import type { SignInUser } from '@/platform/signIn/signIn'
import { ensureDeviceIsSaved, saveUserDeviceData } from './saveUser'

jest.mock('@/client/signIn', () => ({ signIn: { currentUser: jest.fn(), idToken: jest.fn() } }))
jest.mock('@/analytics/trackInfo')
jest.mock('@/analytics/sendErrorToSentry')

let isReachable: boolean
let status: number
let requests: number

beforeEach(() => {
  jest.useFakeTimers()
  resetRetryQueue()
  requests = 0
  status = 201
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    requests += 1
    if (!isReachable) throw new TypeError('Failed to fetch')
    return new Response('Success', { status })
  })
})

const signInAs = (uid: string, providerData: object[] = []) =>
  jest.mocked(signIn.currentUser).mockReturnValue({ uid, providerData } as SignInUser)

test('retries until the device is saved, so that a login needs no further request', async () => {
  isReachable = false
  signInAs('one')
  const saved = saveUserDeviceData('one')
  await jest.advanceTimersByTimeAsync(1500)
  const failures = requests
  expect(failures).toBeGreaterThan(1)
  isReachable = true
  await jest.advanceTimersByTimeAsync(10_000)
  await saved
  await ensureDeviceIsSaved()
  expect(requests).toBe(failures + 1)
})

test('rejects the login of an anonymous viewer until their device is saved', async () => {
  isReachable = false
  signInAs('two')
  void saveUserDeviceData('two')
  await expect(ensureDeviceIsSaved()).rejects.toMatchObject({ code: 'auth/network-request-failed' })
  isReachable = true
  await ensureDeviceIsSaved()
  const before = requests
  await jest.advanceTimersByTimeAsync(60_000)
  expect(requests).toBe(before)

  isReachable = false
  signInAs('account', [{}])
  await ensureDeviceIsSaved()
})

test.each([
  { refusal: 401, isRetried: true },
  { refusal: 400, isRetried: false },
])('retries after a status of $refusal: $isRetried', async ({ refusal, isRetried }) => {
  isReachable = true
  status = refusal
  const viewer = `refused with ${refusal}`
  signInAs(viewer)
  void saveUserDeviceData(viewer)
  await jest.advanceTimersByTimeAsync(1500)
  expect(requests > 1).toBe(isRetried)
  const login = ensureDeviceIsSaved()
  if (isRetried) await expect(login).rejects.toMatchObject({ code: 'auth/network-request-failed' })
  else await login

  status = 201
  const before = requests
  await ensureDeviceIsSaved()
  await ensureDeviceIsSaved()
  expect(requests).toBe(before + 1)
})
