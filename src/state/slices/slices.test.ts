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

it('keeps the deep link flags when the pending navigation is cleared', () => {
  expect(getState().session.didOpenAppFromDeeplinkInSession).toBeUndefined()
  dispatch(session.setDeeplinkNavigation({ screenName: '/playlist' }))
  dispatch(session.setDeeplinkNavigation())
  expect(getState().session).toMatchObject({
    deeplinkNavigation: undefined,
    didOpenAppFromDeeplink: true,
    didOpenAppFromDeeplinkInSession: true,
  })
})

it('replaces a series only with `updateAllSeries`', () => {
  const series = (id: number, title: string) => ({ id, title }) as SeriesDetails
  const titles = () => seriesDetailsSelectors.selectAll(getState()).map(({ title }) => title)
  dispatch(updateSeries(series(2, 'first')))
  dispatch(updateSeries(series(2, 'newer')))
  dispatch(updateSeries(series(1, 'other')))
  expect(titles()).toEqual(['first', 'other'])
  dispatch(updateAllSeries([series(2, 'new'), series(2, 'twin')]))
  expect(titles()).toEqual(['new'])
})

it('merges progress into a series and updates the last watched series', () => {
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

it('removes rating prompts from the history after 365 days', () => {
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

it('prefers the override of the store country, unless it is empty', () => {
  dispatch(localData.setStoreCountryCode('DE'))
  dispatch(localData.setStoreCountryOverride('US'))
  expect(localData.selectStoreCountryCode(getState())).toBe('US')
  dispatch(localData.setStoreCountryOverride(''))
  expect(localData.selectStoreCountryCode(getState())).toBe('DE')
})

it('keeps the consent flow completed when the banner is shown again', () => {
  const { preferences } = getState().oneTrust
  dispatch(oneTrust.setOneTrustEnabled(true))
  dispatch(oneTrust.markAsInitialized({ preferences, shouldShowBanner: false }))
  dispatch(oneTrust.markAsInitialized({ preferences, shouldShowBanner: true }))
  expect(getState().oneTrust).toMatchObject({ showConsentBanner: true, consentFlowCompleted: true })
  dispatch(oneTrust.resetConsent())
  expect(getState().oneTrust).toMatchObject({ isOneTrustEnabled: true, consentFlowCompleted: false })
})

it('resets the history of a popup when it is scheduled again', () => {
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

it('uses the last override of a flag', () => {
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

  it('resets the user', async () => {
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

  it('keeps the user signed in if the provider fails', async () => {
    const error = new Error('refused')
    const result = await dispatch(signUserOut(() => Promise.reject(error)))
    expect(result.payload).toEqual({ status: 'error', error })
    expect(getState().user).toMatchObject({ status: 'signedIn', userId: 'u1', expoPushToken: 'push' })
  })
})
