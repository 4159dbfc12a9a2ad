import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { addSeriesToContinueWatching, hasUserStartedSeries } from './continueWatching'

const shelvesKey = [...queryKeys.shelves.all._def, 'en']
const areShelvesStale = () => queryClient.getQueryState(shelvesKey)?.isInvalidated

let playlistItems: object[]
let finishProgressRequest: (() => void) | undefined

beforeEach(() => {
  finishProgressRequest = undefined
  store.dispatch(replaceLocalSeriesProgress({}))
  queryClient.setQueryData(shelvesKey, { status: 200 })
  window.fetch = jest.fn(async (url: string) => {
    const { pathname } = new URL(url)
    if (pathname.endsWith('/v1/series/7')) return Response.json({ id: 7, slug: 'moonbound_qnv' })
    if (pathname.endsWith('/playlist')) {
      return Response.json({ playlistItems, branchData: { id: 3, name: 'original' } })
    }
    if (pathname.endsWith('/progress/update')) {
      await new Promise<void>((resolve) => {
        finishProgressRequest = resolve
      })
    }
    return new Response('OK')
  }) as unknown as typeof fetch
})

it('refetches the shelves after the service has stored the new series', async () => {
  playlistItems = [
    { type: 'advert', data: {} },
    { type: 'episode', data: { id: 70, number: 0 } },
  ]
  const isDone = addSeriesToContinueWatching(7)
  while (!finishProgressRequest) await new Promise((resolve) => setTimeout(resolve))
  expect(store.getState().seriesProgress[7]).toMatchObject({ currentEpisodeId: 70, branchId: 3 })
  expect(areShelvesStale()).toBe(false)

  finishProgressRequest()
  await isDone
  expect(areShelvesStale()).toBe(true)
})

it('does nothing for a series without episodes', async () => {
  playlistItems = [{ type: 'advert', data: {} }]
  await addSeriesToContinueWatching(7)
  expect(hasUserStartedSeries(7)).toBe(false)
  expect(areShelvesStale()).toBe(false)
})
