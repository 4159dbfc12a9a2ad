import { trackingService } from '@/analytics/trackingService'
import '@/analytics/visits'
import { setGenreSelection } from '@/state/slices/onboardingSlice'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { addEpisodeUnlockedInCurrentSession } from '@/state/slices/playlistSlice'
import { replaceLocalSeriesProgress, updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { setDbMetadata } from '@/state/slices/userSlice'
import { localStorage, storageInstance } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { queryKeys } from './queryKeys'
import { queryClient } from './serviceClient'
import { getViewerId, handleViewerChange } from './viewerChange'

const shelvesOf = (userId: string) =>
  queryKeys.shelves.all({
    userId,
    language: 'de',
    testMorvelaTVRecommendationsOverrideValue: '',
    testPromoCoverOverrideValue: '',
    genreSelected: undefined,
  }).queryKey
const detailsKey = queryKeys.series.details('7').queryKey

/** What somebody leaves on the device in an evening. */
async function useAppAs(userId: string) {
  await handleViewerChange(userId)
  store.dispatch(setLanguage('de'))
  store.dispatch(setGenreSelection('darkRomance'))
  store.dispatch(setDbMetadata({ createdAt: '2024-01-31T21:05:09.123Z' } as never))
  store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: 'moonbound', newProgress: {} }))
  store.dispatch(addEpisodeUnlockedInCurrentSession(72))
  storageInstance.set('REACT_QUERY_OFFLINE_CACHE', '{}')
  localStorage.save('adjustAttributionSeriesSlug', 'moonbound')
  queryClient.setQueryData(shelvesOf(userId), { status: 200 })
  queryClient.setQueryData(queryKeys.wallet.get(userId).queryKey, { status: 200 })
  queryClient.setQueryData(detailsKey, { status: 200 })
  trackingService.setMetadata({ userId })
}

const isStored = () => storageInstance.getString('REACT_QUERY_OFFLINE_CACHE') !== undefined

test('another viewer finds nothing of the last one, but the device as it was', async () => {
  await useAppAs('one')
  await handleViewerChange('other')

  const { seriesProgress, persistedLocalData, onboarding, playlist, user } = store.getState()
  expect(seriesProgress).toEqual({})
  expect(persistedLocalData.lastWatchedSeries).toBeUndefined()
  expect(onboarding.genreSelected).toBeUndefined()
  expect(playlist.episodesUnlockedInCurrentSession).toEqual({})
  expect(user.dbMetadata).toBeUndefined()
  expect(persistedLocalData.language).toBe('de')

  expect(
    queryClient
      .getQueryCache()
      .getAll()
      .map((query) => query.queryKey),
  ).toEqual([detailsKey])
  expect(isStored()).toBe(false)
  expect(localStorage.get('adjustAttributionSeriesSlug')).toBeUndefined()
  // Events wait for the next viewer's start-up.
  expect(trackingService.metadata.userId).toBeUndefined()
  expect([getViewerId(), localStorage.get('viewerId')]).toEqual(['other', 'other'])
})

test('what another tab has stored of the next viewer stays, and shows here', async () => {
  await useAppAs('one')
  localStorage.save('viewerId', 'other')
  const root = JSON.stringify({ seriesProgress: { 8: { currentEpisodeId: 81 } } })
  storageInstance.set('root', root)
  // The service may know this tab's viewer better: that is no matter of the other one's.
  await handleViewerChange()
  expect([getViewerId(), localStorage.get('viewerId')]).toEqual(['one', 'other'])

  await handleViewerChange('other')
  expect(Object.keys(store.getState().seriesProgress)).toEqual(['8'])
  expect(queryClient.getQueryData(shelvesOf('one'))).toBeUndefined()
  expect(storageInstance.getString('root')).toBe(root)
  expect(getViewerId()).toBe('other')
})

test('a viewer whom the service knows better goes on, and what is kept of them is asked for again', async () => {
  await useAppAs('one')
  store.dispatch(replaceLocalSeriesProgress(store.getState().seriesProgress))
  await handleViewerChange()

  // Nothing overwrites the place that the service may know now.
  expect(store.getState().session.progressStatus).toBe('unknown')
  expect(store.getState().seriesProgress[7]).toBeDefined()
  expect(queryClient.getQueryData(shelvesOf('one'))).toBeUndefined()
  expect(queryClient.getQueryData(detailsKey)).toBeDefined()
  expect(isStored()).toBe(false)
  expect(localStorage.get('viewerId')).toBe('one')
  // Whoever leaves now finds all of it at the next start.
  const { persistedLocalData } = JSON.parse(storageInstance.getString('root') ?? '{}')
  expect(persistedLocalData.language).toBe('de')
})

test('a storage that refuses everything keeps nobody from changing', async () => {
  await useAppAs('one')
  const refuse = () => {
    throw new DOMException('refused', 'QuotaExceededError')
  }
  jest.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse)
  jest.spyOn(Storage.prototype, 'removeItem').mockImplementation(refuse)
  await handleViewerChange('other')
  expect(getViewerId()).toBe('other')
  expect(store.getState().seriesProgress).toEqual({})
})
