import { signIn } from '@/client/signIn'
import { changeViewer } from '@/client/viewerChange'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { updateUserDeviceTimezone } from './updateUserDeviceTimezone'

jest.mock('@/client/signIn', () => ({ signIn: { currentUser: jest.fn(), idToken: jest.fn() } }))

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

async function logIn(userId: string) {
  jest.mocked(signIn.currentUser).mockReturnValue({ uid: userId } as never)
  changeViewer(userId)
  store.dispatch(setUser({ userId } as UserRecord))
  void updateUserDeviceTimezone()
  await wait(10)
}

test('sends the offset after each login, until the service has accepted it for this viewer', async () => {
  const sentFor: string[] = []
  const statuses = [200, 200, 500, 200]
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    const userId = new URL(String(url)).searchParams.get('userId') ?? ''
    const status = statuses[sentFor.length]
    sentFor.push(userId)
    // Arrives after the next login.
    if (userId === 'bert') await wait(100)
    return new Response('', { status })
  })

  await logIn('anna')
  await updateUserDeviceTimezone()
  await updateUserDeviceTimezone()
  expect(sentFor).toEqual(['anna'])

  await logIn('bert')
  await logIn('cora')
  await wait(100)
  await updateUserDeviceTimezone()
  await updateUserDeviceTimezone()
  expect(sentFor).toEqual(['anna', 'bert', 'cora', 'cora'])
})
