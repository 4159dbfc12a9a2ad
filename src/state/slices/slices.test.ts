import type { SeriesDetails } from '@/contract/records/series'
import { store } from '../store'
import * as devMenu from './devMenuSlice'
import * as oneTrust from './oneTrustSlice'
import * as localData from './persistedLocalDataSlice'
import { popupScheduleActions } from './popupScheduleSlice'
import { seriesDetailsSelectors, updateAllSeries, updateSeries } from './seriesDetailsSlice'
import { selectSeriesProgress, updateAutoUnlock, updateLocalSeriesProgress } from './seriesProgressSlice'
import * as session from './sessionSlice'
import { clearStore, selectUser, setExpoPushToken, setUser, signUserOut, type UserRecord } from './userSlice'

jest.mock('@/texts/defaultLanguage', () => ({ getDefaultLanguage: () => 'en' }))

const { dispatch, getState } = store

beforeEach(() => {
  dispatch(clearStore())
})

it('remembers that a link opened the app after its navigation is done', () => {
  expect(getState().session.didOpenAppFromDeeplinkInSession).toBeUndefined()
  dispatch(session.setDeeplinkNavigation({ screenName: '/playlist' }))
  dispatch(session.setDeeplinkNavigation())
  expect(getState().session).toMatchObject({
    deeplinkNavigation: undefined,
    didOpenAppFromDeeplink: true,
    didOpenAppFromDeeplinkInSession: true,
  })
})

it('never replaces a series that it holds, unless all are replaced', () => {
  const series = (id: number, title: string) => ({ id, title }) as SeriesDetails
  const titles = () => seriesDetailsSelectors.selectAll(getState()).map(({ title }) => title)
  dispatch(updateSeries(series(2, 'first')))
  dispatch(updateSeries(series(2, 'newer')))
  dispatch(updateSeries(series(1, 'other')))
  expect(titles()).toEqual(['first', 'other'])
  dispatch(updateAllSeries([series(2, 'new'), series(2, 'twin')]))
  expect(titles()).toEqual(['new'])
})

it('merges progress into the record of a series and remembers the series watched last', () => {
  dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: true }))
  const newProgress = { currentEpisodeId: 70, currentPosition: 5, metadataTestVariantId: 'a' }
  dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: 'seven', newProgress }))
  dispatch(
    updateLocalSeriesProgress({
      seriesId: 7,
      seriesSlug: 'seven',
      newProgress: { currentPosition: 9, metadataTestVariantId: undefined },
    }),
  )
  const selected = selectSeriesProgress(getState(), 7)
  expect(selected.seriesProgressData).toMatchObject({
    currentEpisodeId: 70,
    currentPosition: 9,
    metadataTestVariantId: undefined,
    isAutoUnlock: true,
    countdownExpiresAt: null,
    branchId: -1,
  })
  expect(selectSeriesProgress(getState(), 7)).toBe(selected)
  expect(localData.selectLastWatchedSeries(getState())).toMatchObject({
    seriesSlug: 'seven',
    currentPosition: 9,
    branchId: -1,
    branchName: '',
  })
})

it('forgets showings of the rating prompt after 365 days', () => {
  const day = 24 * 60 * 60 * 1000
  const shownAt = Date.UTC(2030, 0, 1)
  const now = jest.spyOn(Date, 'now').mockReturnValue(shownAt)
  dispatch(localData.recordRateUsModalShown())
  const history = () => getState().persistedLocalData.rateUsModalInfo.showHistory
  now.mockReturnValue(shownAt + 365 * day - 1)
  dispatch(localData.clearOldShowHistory())
  expect(history()).toEqual([shownAt])
  now.mockReturnValue(shownAt + 365 * day)
  dispatch(localData.clearOldShowHistory())
  expect(history()).toEqual([])
})

it('prefers an override of the store country unless it is empty', () => {
  dispatch(localData.setStoreCountryCode('DE'))
  dispatch(localData.setStoreCountryOverride('US'))
  expect(localData.selectStoreCountryCode(getState())).toBe('US')
  dispatch(localData.setStoreCountryOverride(''))
  expect(localData.selectStoreCountryCode(getState())).toBe('DE')
})

it('keeps a finished consent flow finished while the banner shows again', () => {
  const { preferences } = getState().oneTrust
  dispatch(oneTrust.setOneTrustEnabled(true))
  dispatch(oneTrust.markAsInitialized({ preferences, shouldShowBanner: false }))
  dispatch(oneTrust.markAsInitialized({ preferences, shouldShowBanner: true }))
  expect(getState().oneTrust).toMatchObject({ showConsentBanner: true, consentFlowCompleted: true })
  dispatch(oneTrust.resetConsent())
  expect(getState().oneTrust).toMatchObject({ isOneTrustEnabled: true, consentFlowCompleted: false })
})

it('starts the count of a popup anew when it is scheduled again', () => {
  const popup = {
    id: 'p',
    type: 'marketing',
    createdAtMs: 1,
    navigationData: { route: '/more', params: {} },
    timesToShow: 2,
    showAfterTimestampMs: 0,
    minTimeBetweenShowsMs: 0,
  } as const
  dispatch(popupScheduleActions.schedulePopup(popup))
  dispatch(popupScheduleActions.addItemViewHistory({ id: 'p' }))
  dispatch(popupScheduleActions.addItemViewHistory({ id: 'unknown' }))
  expect(getState().popupSchedule.popupItems.p?.history.timesShown).toBe(1)
  dispatch(popupScheduleActions.schedulePopup(popup))
  expect(getState().popupSchedule.popupItems.p?.history).toEqual({ timesShown: 0 })
})

it('takes flag overrides one by one, the later one of a flag winning', () => {
  const first = { name: 'first', enabled: true }
  const second = { name: 'second', enabled: true }
  dispatch(
    devMenu.addABTestOverrides([
      { testKey: 'flag', data: first },
      { testKey: 'flag', data: second },
    ]),
  )
  expect(getState().devMenu.abTestOverrides).toEqual({ flag: second })
  dispatch(devMenu.deleteABTestOverride({ testKey: 'flag' }))
  expect(getState().devMenu.abTestOverrides).toEqual({})
})

describe('signing out', () => {
  const record = { userId: 'u1', email: null, providerData: [{ uid: '1' }], displayName: undefined }

  beforeEach(() => {
    dispatch(setExpoPushToken('push'))
    dispatch(setUser(record as unknown as UserRecord))
  })

  it('empties the record', async () => {
    const done = dispatch(signUserOut(async () => {}))
    expect(selectUser(getState())).toMatchObject({
      status: 'signingOut',
      userId: 'u1',
      hasProviderIdentity: true,
    })
    await done
    expect(selectUser(getState())).toMatchObject({
      status: 'signedOut',
      userId: '',
      expoPushToken: '',
      hasProviderIdentity: false,
    })
  })

  it('leaves the user signed in when the provider refuses', async () => {
    const error = new Error('refused')
    const result = await dispatch(signUserOut(() => Promise.reject(error)))
    expect(result.payload).toEqual({ status: 'error', error })
    expect(getState().user).toMatchObject({ status: 'signedIn', userId: 'u1', expoPushToken: 'push' })
  })
})
