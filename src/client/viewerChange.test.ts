import { QueryObserver } from '@tanstack/react-query'
import { trackingService } from '@/analytics/trackingService'
import { registerTrackingListeners } from '@/analytics/visits'
import { getDataOwnerId } from '@/state/dataOwner'
import { setGenreSelection } from '@/state/slices/onboardingSlice'
import { setLanguage, setSubscribedToMarketingEmails } from '@/state/slices/persistedLocalDataSlice'
import { addEpisodeUnlockedInCurrentSession } from '@/state/slices/playlistSlice'
import { updateSeries } from '@/state/slices/seriesDetailsSlice'
import { replaceLocalSeriesProgress, updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { setDbMetadata, setUser, type UserRecord } from '@/state/slices/userSlice'
import { localStorage, storageInstance } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { queryClient } from './queryClient'
import { queryKeys } from './queryKeys'
import { changeViewer, refreshViewer } from './viewerChange'

registerTrackingListeners()

const shelvesOf = (userId: string) =>
  queryKeys.shelves.all({
    userId,
    language: 'de',
    testMorvelaTVRecommendationsOverrideValue: '',
    testPromoCoverOverrideValue: '',
    genreSelected: undefined,
  }).queryKey
const detailsKey = queryKeys.series.details('7').queryKey

/** Signs in and fills the store, the storage and the query cache with the viewer's data. */
function useAppAs(userId: string) {
  changeViewer(userId)
  store.dispatch(setLanguage('de'))
  store.dispatch(setGenreSelection('darkRomance'))
  store.dispatch(setDbMetadata({ createdAt: '2024-01-31T21:05:09.123Z' } as never))
  store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: 'moonbound', newProgress: {} }))
  store.dispatch(addEpisodeUnlockedInCurrentSession(72))
  store.dispatch(updateSeries({ id: 7 } as never))
  storageInstance.set('REACT_QUERY_OFFLINE_CACHE', '{}')
  localStorage.save('adjustAttributionSeriesSlug', 'moonbound')
  queryClient.setQueryData(shelvesOf(userId), { status: 200 })
  queryClient.setQueryData(queryKeys.wallet.get(userId).queryKey, { status: 200 })
  queryClient.setQueryData(detailsKey, { status: 200 })
  trackingService.setMetadata({ userId })
}

const storeIsWritten = () => new Promise((resolve) => setTimeout(resolve, 50))
const isStored = () => storageInstance.getString('REACT_QUERY_OFFLINE_CACHE') !== undefined

test("removes the previous viewer's data, but keeps the device settings", async () => {
  useAppAs('one')
  changeViewer('other')

  const { seriesProgress, seriesDetails, persistedLocalData, playlist, user } = store.getState()
  expect(seriesProgress).toEqual({})
  expect(seriesDetails.ids).toEqual([])
  expect(persistedLocalData.lastWatchedSeries).toBeUndefined()
  expect(playlist.episodesUnlockedInCurrentSession).toEqual({})
  expect(user.dbMetadata).toBeUndefined()
  expect(persistedLocalData.language).toBe('de')

  expect(queryClient.getQueryCache().getAll()).toEqual([])
  expect(isStored()).toBe(false)
  expect(localStorage.get('adjustAttributionSeriesSlug')).toBeUndefined()
  // Without a user id, events are queued until the next viewer is known.
  expect(trackingService.metadata.userId).toBeUndefined()
  expect([getDataOwnerId(), localStorage.get('viewerId')]).toEqual(['other', 'other'])
})

test.each([
  { viewer: 'an anonymous viewer who logs in', providerData: [], genre: 'darkRomance' },
  { viewer: 'an account', providerData: [{ providerId: 'password' }], genre: undefined },
])('after $viewer, the chosen genre is $genre', ({ providerData, genre }) => {
  store.dispatch(setUser({ userId: 'one', providerData } as unknown as UserRecord))
  useAppAs('one')
  changeViewer('other')
  expect(store.getState().onboarding.genreSelected).toBe(genre)
})

test('refetches the details of an open series for the next viewer, and keeps the old ones until then', async () => {
  useAppAs('one')
  const shown: unknown[] = []
  const player = new QueryObserver(queryClient, {
    queryKey: detailsKey,
    queryFn: async () => 'new details',
    staleTime: Number.POSITIVE_INFINITY,
  })
  const close = player.subscribe(({ data }) => shown.push(data))
  changeViewer('other')
  await new Promise((resolve) => setTimeout(resolve))
  close()
  expect([...new Set(shown)]).toEqual([{ status: 200 }, 'new details'])
})

test("keeps and loads the next viewer's data if another tab has stored it already", async () => {
  useAppAs('one')
  await storeIsWritten()
  localStorage.save('viewerId', 'other')
  storageInstance.remove('seriesProgress/7')
  storageInstance.set('seriesProgress/8', '{"currentEpisodeId":81}')
  const stored = { ...window.localStorage }
  // Refetching the data of this tab's viewer must not change the stored data of the next viewer.
  refreshViewer()
  expect([getDataOwnerId(), localStorage.get('viewerId')]).toEqual(['one', 'other'])

  changeViewer('other')
  expect(Object.keys(store.getState().seriesProgress)).toEqual(['8'])
  expect(queryClient.getQueryData(shelvesOf('one'))).toBeUndefined()
  await storeIsWritten()
  expect({ ...window.localStorage }).toMatchObject(stored)
  expect(getDataOwnerId()).toBe('other')
})

test('does not overwrite what another tab stores for the next viewer at the same time', async () => {
  useAppAs('one')
  store.dispatch(setSubscribedToMarketingEmails({ subscribe: true }))
  changeViewer('other')
  storageInstance.set('persistedLocalData/subscribedToMarketingEmails', 'true')
  store.dispatch(setLanguage('pl'))
  await storeIsWritten()
  expect(storageInstance.getString('persistedLocalData/language')).toBe('"pl"')
  expect(storageInstance.getString('persistedLocalData/subscribedToMarketingEmails')).toBe('true')
})

test('refreshes the viewer without removing anything but their cached responses', async () => {
  useAppAs('one')
  store.dispatch(replaceLocalSeriesProgress(store.getState().seriesProgress))
  refreshViewer()

  // The app sends no progress until the service has returned the stored progress, which may be newer.
  expect(store.getState().session.progressStatus).toBe('unknown')
  expect(store.getState().seriesProgress[7]).toBeDefined()
  expect(queryClient.getQueryData(shelvesOf('one'))).toBeUndefined()
  expect(queryClient.getQueryData(detailsKey)).toBeDefined()
  expect(isStored()).toBe(false)
  expect(localStorage.get('viewerId')).toBe('one')
  // The store is persisted again immediately, in case the app is killed.
  expect(storageInstance.getString('persistedLocalData/language')).toBe('"de"')
})

test('changes the viewer even if the storage cannot be written', async () => {
  useAppAs('one')
  const refuse = () => {
    throw new DOMException('refused', 'QuotaExceededError')
  }
  jest.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse)
  jest.spyOn(Storage.prototype, 'removeItem').mockImplementation(refuse)
  changeViewer('other')
  expect(getDataOwnerId()).toBe('other')
  expect(store.getState().seriesProgress).toEqual({})
})
