import { signIn } from '@/client/signIn'
import { handleViewerChange } from '@/client/viewerChange'
import type { SignInUser } from '@/platform/signIn/signIn'
import { fetchBelongings, takeBelongingsAlong } from './belongings'

jest.mock('@/client/signIn', () => ({ signIn: { currentUser: jest.fn(), idToken: jest.fn() } }))

const signInAs = (uid: string) => jest.mocked(signIn.currentUser).mockReturnValue({ uid } as SignInUser)

test('what gets no answer waits for its own account, through changes of the viewer', async () => {
  jest.useFakeTimers()
  let isReachable = false
  const asked: string[] = []
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    if (!isReachable) return new Response('', { status: 500 })
    asked.push(`${JSON.parse(String(init?.body)).fromUserId} → ${signIn.currentUser()?.uid}`)
    const progress = { success: true, progressUpdates: [] }
    return Response.json({ success: true, result: { coins: { success: true }, progress } })
  })

  signInAs('anna')
  await expect(takeBelongingsAlong({ from: 'guest', to: 'anna' })).rejects.toThrow('500')
  await jest.advanceTimersByTimeAsync(100)
  signInAs('bert')
  await handleViewerChange('bert')
  isReachable = true
  await jest.advanceTimersByTimeAsync(60_000)
  await takeBelongingsAlong({ from: 'other', to: 'bert' })
  signInAs('anna')
  await fetchBelongings()
  await fetchBelongings()
  expect(asked).toEqual(['other → bert', 'guest → anna'])
})

test('what the service would not hand over is asked for again at the next start', async () => {
  const answers = [false, true]
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    const progress = { success: true, progressUpdates: [] }
    return Response.json({ success: answers.shift(), result: { coins: { success: true }, progress } })
  })
  signInAs('carla')
  await takeBelongingsAlong({ from: 'guest', to: 'carla' })
  expect(answers).toEqual([true])
  for (const _ of ['next start', 'the one after']) await fetchBelongings()
  expect(jest.mocked(fetch)).toHaveBeenCalledTimes(2)
})
