import { signIn } from '@/client/signIn'
import { changeViewer } from '@/client/viewerChange'
import type { SignInUser } from '@/platform/signIn/signIn'
import { resumePendingTransfers, transferAnonymousData } from './transferAnonymousData'

jest.mock('@/client/signIn', () => ({ signIn: { currentUser: jest.fn(), idToken: jest.fn() } }))

const signInAs = (uid: string) => jest.mocked(signIn.currentUser).mockReturnValue({ uid } as SignInUser)

test('repeats a failed transfer when its own account signs in again', async () => {
  jest.useFakeTimers()
  let isReachable = false
  const transfers: string[] = []
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    if (!isReachable) return new Response('', { status: 500 })
    transfers.push(`${JSON.parse(String(init?.body)).fromUserId} → ${signIn.currentUser()?.uid}`)
    const progress = { success: true, progressUpdates: [] }
    return Response.json({ success: true, result: { coins: { success: true }, progress } })
  })

  signInAs('anna')
  await expect(transferAnonymousData({ from: 'guest', to: 'anna' })).rejects.toThrow('500')
  await jest.advanceTimersByTimeAsync(100)
  signInAs('bert')
  changeViewer('bert')
  isReachable = true
  await jest.advanceTimersByTimeAsync(60_000)
  await transferAnonymousData({ from: 'other', to: 'bert' })
  signInAs('anna')
  await resumePendingTransfers()
  await resumePendingTransfers()
  expect(transfers).toEqual(['other → bert', 'guest → anna'])
})

test('repeats a refused transfer at the next launch', async () => {
  const results = [false, true]
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    const progress = { success: true, progressUpdates: [] }
    return Response.json({ success: results.shift(), result: { coins: { success: true }, progress } })
  })
  signInAs('carla')
  await transferAnonymousData({ from: 'guest', to: 'carla' })
  expect(results).toEqual([true])
  for (const _ of ['next launch', 'another launch']) await resumePendingTransfers()
  expect(jest.mocked(fetch)).toHaveBeenCalledTimes(2)
})
