/** @jest-environment-options {"url": "http://localhost:48787/"} */
import { queryClient } from '@/client/queryClient'
import { api } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { type LocalService, startLocalService } from '../e2e/helpers/localService'

jest.setTimeout(600_000)

// These tests send requests from the app's real client to the real service.
let service: LocalService | undefined

beforeAll(async () => {
  service = await startLocalService({ port: Number(window.location.port), webApp: '' })
})

afterAll(async () => {
  queryClient.clear()
  await service?.close()
})

test('lets a new viewer find a series, play its free episodes and unlock the next one', async () => {
  const device = await api.v1.user.getUserFromDevice.query({ query: { deviceId: 'unknown' } })
  expect(device).toMatchObject({ status: 404, body: 'Not Found' })
  // This route needs a signed-in user.
  expect((await api.v4.discovery.shelves.query({ query: { language: 'en' } })).status).toBe(401)

  const { user } = await signIn.signInAnonymously()
  const { body: home } = await api.v4.discovery.shelves.queryOrFail({ query: { language: 'de' } })
  const series = home.shelves[0]?.data[0]
  if (!series) throw new Error('The first shelf is empty')
  expect(series.coverUrl).toContain('/cover-de.webp')

  const playlist = await api.v4.series.seriesPlaylist.queryOrFail({ params: { seriesId: series.id } })
  const locked = playlist.body.playlistItems.at(-1)?.data
  if (!locked) throw new Error('The series has no episodes')
  expect(locked.protectedStreamUrl).toBe('')
  expect(playlist.body.playlistItems.at(-2)?.data.protectedStreamUrl).not.toBe('')

  await service?.grant(user.uid, { coins: 30, bonus: 20 })
  const { branchData } = playlist.body
  const unlock = (cost: number) =>
    api.v5.series.episode.unlock.mutate({
      params: { seriesId: series.id, episodeId: locked.id },
      body: {
        branchId: branchData.id,
        branchName: branchData.name,
        episodeNumber: locked.number,
        cost,
        autoUnlocked: false,
        autoUnlockNextEpisode: false,
        deviceUnixTime: Date.now(),
      },
    })
  expect(await unlock(locked.cost - 1)).toMatchObject({ status: 412, body: { updatedCost: locked.cost } })

  await service?.planResponse({ route: 'v5.series.episode.unlock', cutOff: true })
  await expect(unlock(locked.cost)).rejects.toThrow()
  expect(await unlock(locked.cost)).toMatchObject({
    status: 200,
    body: { protectedStreamUrl: expect.stringContaining('http') },
  })
  const { body: wallet } = await api.v2.profile.wallet.queryOrFail()
  expect(wallet.coinsBalance + wallet.bonus).toBe(50 - locked.cost)
})
