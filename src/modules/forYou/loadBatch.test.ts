import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { createForYouFeedKey } from './createForYouFeedKey'
import { loadBatch, loadMore } from './loadBatch'

let respond: () => Response
const group = (seriesId: number, ...clips: number[]) => ({
  seriesId,
  title: `Series ${seriesId}`,
  items: clips.map((id) => ({ id, videoUrl: `${id}.mp4` })),
})
const serve = (...groups: object[]) => {
  respond = () => Response.json(groups)
}

const load = () => store.dispatch(loadBatch())
const feedKeys = () => store.getState().forYouFeed.feed.map(({ id }, index) => createForYouFeedKey(id, index))
const history = () => store.getState().forYouHistory.viewedItems

beforeEach(() => {
  store.dispatch(clearStore())
  window.fetch = async () => respond()
})

it('adds the next clip of each series, and starts a series again after its last clip', async () => {
  serve(group(1, 1, 2), group(2, 7), group(3))
  await load()
  expect(feedKeys()).toEqual(['1-0', '7-1'])
  expect(history()).toEqual({ 1: [1], 2: [7] })
  await load()
  expect(feedKeys().slice(2)).toEqual(['2-2', '7-3'])
  expect(history()).toEqual({ 1: [1, 2], 2: [7] })
  await load()
  expect(feedKeys().slice(4)).toEqual(['1-4', '7-5'])
  expect(history()).toEqual({ 1: [1], 2: [7] })
  expect(store.getState().forYouFeed.feed[2]).toEqual({
    seriesId: 1,
    title: 'Series 1',
    summary: '',
    shareCount: 0,
    id: 2,
    videoUrl: '2.mp4',
  })
})

it('skips clips that the service no longer offers', async () => {
  serve(group(1, 5))
  await load()
  serve(group(1, 1, 2))
  await load()
  expect(feedKeys()).toEqual(['5-0', '1-1'])
})

it('adds different clips if two batches overlap', async () => {
  serve(group(1, 1, 2))
  await Promise.all([load(), load()])
  expect(feedKeys()).toEqual(['1-0', '2-1'])
})

it('keeps the feed if the request fails', async () => {
  respond = () => {
    throw new TypeError('Network request failed')
  }
  expect(await load()).toBe(false)
  respond = () => Response.json('No', { status: 500 })
  expect(await load()).toBe(false)
  expect([feedKeys(), history()]).toEqual([[], {}])
})

it('reloads the feed after a change of the language, even if a batch is still loading', async () => {
  serve(group(1, 1, 2, 3))
  await load()
  const late = loadMore()
  store.dispatch(setLanguage('de'))
  serve({ ...group(1, 1, 2, 3), title: 'Serie 1' })
  await late
  expect(store.getState().forYouFeed.feed.map(({ id, title }) => [id, title])).toEqual([[2, 'Serie 1']])
})

it('requests one batch at a time', async () => {
  serve(group(1, 1, 2))
  await Promise.all([loadMore(), loadMore()])
  expect(feedKeys()).toEqual(['1-0'])
  await loadMore()
  expect(feedKeys()).toEqual(['1-0', '2-1'])
})
