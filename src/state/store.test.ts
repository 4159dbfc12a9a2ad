import { setABTestOverride } from './slices/devMenuSlice'
import { markAsInitialized, OneTrustConsentStatus, setOneTrustEnabled } from './slices/oneTrustSlice'
import { setLanguage, setRegionCode, setSubscribedToMarketingEmails } from './slices/persistedLocalDataSlice'
import { updateLocalSeriesProgress } from './slices/seriesProgressSlice'
import { clearStore } from './slices/userSlice'

jest.mock('@/texts/defaultLanguage', () => ({ getDefaultLanguage: () => 'de' }))

/** Simulates a launch: all modules are loaded again, and read the storage. */
function startApp() {
  jest.resetModules()
  return {
    ...jest.requireActual<typeof import('./store')>('./store'),
    ...jest.requireActual<typeof import('./storage/localStorage')>('./storage/localStorage'),
    ...jest.requireActual<typeof import('./clearUserCachedData')>('./clearUserCachedData'),
  }
}

const storeText = (key: string, text: string) =>
  window.localStorage.setItem(`default:${key}`, `string:${text}`)

let startTime = Date.now()

beforeEach(() => {
  // The tabs of earlier tests still exist. Move the clock on, so that they don't repeat their last changes.
  startTime += 60_000
  jest.useFakeTimers({ now: startTime })
  window.localStorage.clear()
})

describe('restoring the store', () => {
  it('restores the stored fields, and uses the initial values of the others', () => {
    const root = {
      persistedLocalData: { language: 'pl', visitorInfo: { visitorId: 'v', visitId: '' } },
      forgottenSlice: { field: 1 },
      session: { isAppReady: true },
      devMenu: 'no record',
    }
    const preferences = { necessary: OneTrustConsentStatus.GIVEN }
    storeText('root', JSON.stringify(root))
    storeText(
      'oneTrust',
      JSON.stringify({ oneTrust: { preferences, isInitialized: true, consentFlowCompleted: true } }),
    )
    const state = startApp().store.getState()

    expect(state.persistedLocalData).toMatchObject({ language: 'pl', discoveryShownCount: 0 })
    expect(state.persistedLocalData.visitorInfo.visitorId).toBe('v')
    expect(state.session.isAppReady).toBe(false)
    expect(state.devMenu).toEqual({})
    expect(state).not.toHaveProperty('forgottenSlice')
    expect(state.oneTrust).toMatchObject({ preferences, isInitialized: false, consentFlowCompleted: true })
  })

  const variant = { name: 'any', enabled: true }
  const progress = { currentEpisodeId: 7, currentPosition: 5, currentDuration: 9, countdownExpiresAt: null }
  it.each<[string, string, unknown, unknown]>([
    ['persistedLocalData', 'language', 'xx', 'de'],
    ['persistedLocalData', 'language', null, 'de'],
    ['persistedLocalData', 'adData', null, { adId: '', platformAdId: '' }],
    [
      'persistedLocalData',
      'rateUsModalInfo',
      null,
      expect.objectContaining({ shownCount: 0, showHistory: [] }),
    ],
    [
      'persistedLocalData',
      'rateUsModalInfo',
      { shownCount: 2 },
      expect.objectContaining({ shownCount: 2, showHistory: [] }),
    ],
    ['persistedLocalData', 'lastWatchedSeries', [], undefined],
    ['seriesProgress', '7', null, undefined],
    ['devMenu', 'abTestOverrides', { testOne: 'any', testTwo: variant }, { testTwo: variant }],
    ['devMenu', 'abTestOverrides', 'any', undefined],
    ['popupSchedule', 'popupItems', { p: {} }, {}],
  ])('discards only the invalid part of %s.%s: %j', (slice, field, stored, expected) => {
    const root = { seriesProgress: { 8: progress }, persistedLocalData: { regionCode: 'PL' } }
    const slices: Record<string, object> = root
    slices[slice] = { ...slices[slice], [field]: stored }
    storeText('root', JSON.stringify(slices))
    const state = startApp().store.getState()

    expect(state[slice as 'devMenu'][field as 'abTestOverrides']).toEqual(expected)
    expect(state.persistedLocalData.regionCode).toBe('PL')
    expect(state.seriesProgress[8]).toEqual(progress)
  })

  it.each(['{"persistedLocalData"', 'null', '[]', ''])('uses the initial state for the record %j', (text) => {
    storeText('root', text)
    expect(startApp().store.getState().persistedLocalData.language).toBe('de')
  })

  it('restores consent that was given after a reset, but not `isInitialized`', () => {
    const { store } = startApp()
    const preferences = { ...store.getState().oneTrust.preferences, targeting: OneTrustConsentStatus.DENIED }
    store.dispatch(setLanguage('pl'))
    jest.runAllTimers()
    store.dispatch(clearStore())
    expect(store.getState().persistedLocalData.language).toBe('de')
    jest.runAllTimers()
    store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
    jest.runAllTimers()

    const { oneTrust, persistedLocalData } = startApp().store.getState()
    expect(oneTrust).toMatchObject({ preferences, consentFlowCompleted: true, isInitialized: false })
    expect(persistedLocalData.language).toBe('de')
  })

  it('writes immediately when the app goes to the background', () => {
    const { store } = startApp()
    store.dispatch(setLanguage('pl'))
    jest.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
    document.dispatchEvent(new Event('visibilitychange'))
    expect(startApp().store.getState().persistedLocalData.language).toBe('pl')
    // Changes in the background are written without a delay, because the app can be killed at any time.
    store.dispatch(setLanguage('tr'))
    expect(startApp().store.getState().persistedLocalData.language).toBe('tr')
  })
})

test('repeats a failed write with the next change', () => {
  const { store } = startApp()
  store.dispatch(setRegionCode('DE'))
  jest.runAllTimers()
  const full = jest.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  store.dispatch(setLanguage('pl'))
  jest.runAllTimers()
  full.mockRestore()
  store.dispatch(setRegionCode('PL'))
  jest.runAllTimers()
  const { persistedLocalData } = startApp().store.getState()
  expect(persistedLocalData).toMatchObject({ language: 'pl', regionCode: 'PL' })
})

test('merges the changes of two browser tabs', () => {
  const [one, other] = [startApp(), startApp()]
  other.store.dispatch(setLanguage('pl'))
  jest.runAllTimers()
  one.store.dispatch(setRegionCode('PL'))
  one.store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: '', newProgress: {} }))
  jest.runAllTimers()
  const { persistedLocalData, seriesProgress } = startApp().store.getState()
  expect(persistedLocalData).toMatchObject({ language: 'pl', regionCode: 'PL' })
  expect(Object.keys(seriesProgress)).toEqual(['7'])

  const stored = { ...window.localStorage }
  const { devMenu } = one.store.getState()
  window.dispatchEvent(new StorageEvent('storage', { key: 'default:root' }))
  jest.runAllTimers()
  for (const { store } of [one, other]) {
    expect(store.getState()).toMatchObject({ persistedLocalData, seriesProgress })
  }
  expect(one.store.getState().devMenu).toBe(devMenu)
  // A tab must not write back what it has loaded, or the two tabs would notify each other forever.
  expect({ ...window.localStorage }).toEqual(stored)
})

test('keeps a change that another tab had not received yet when it wrote the same record', () => {
  const [one, other] = [startApp(), startApp()]
  one.store.dispatch(setRegionCode('PL'))
  jest.runAllTimers()
  const stored = { ...window.localStorage }
  one.store.dispatch(setSubscribedToMarketingEmails({ subscribe: true }))
  jest.runAllTimers()
  // Reports an earlier write.
  window.dispatchEvent(new StorageEvent('storage', { key: 'default:root' }))
  // Browsers run tabs in separate processes, which receive each other's changes with a delay.
  const outdated = jest.spyOn(Storage.prototype, 'getItem').mockImplementation((key) => stored[key])
  other.store.dispatch(setLanguage('pl'))
  jest.runAllTimers()
  outdated.mockRestore()
  window.dispatchEvent(new StorageEvent('storage', { key: 'default:root' }))
  jest.runAllTimers()
  window.dispatchEvent(new StorageEvent('storage', { key: 'default:root' }))
  for (const { store } of [one, other, startApp()]) {
    const { persistedLocalData } = store.getState()
    expect(persistedLocalData).toMatchObject({ language: 'pl', subscribedToMarketingEmails: true })
  }
})

test("neither loads nor overwrites the next viewer's data in a tab of the previous viewer", () => {
  storeText('viewerId', 'anna')
  const { store } = startApp()
  storeText('viewerId', 'bert')
  const root = JSON.stringify({ seriesProgress: { 8: { currentEpisodeId: 7, currentPosition: 5 } } })
  storeText('root', root)
  window.dispatchEvent(new StorageEvent('storage', { key: 'default:root' }))
  expect(store.getState().seriesProgress).toEqual({})

  store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: '', newProgress: {} }))
  jest.runAllTimers()
  expect(window.localStorage.getItem('default:root')).toBe(`string:${root}`)
})

describe('clearing the cached data of a user', () => {
  it.each([
    { change: 'a login', isReset: false },
    { change: 'a sign-out', isReset: true },
  ])('keeps a refusal of consent, even if the app is killed right after $change', async ({ isReset }) => {
    const { store, handleClearUserCachedData } = startApp()
    const preferences = { ...store.getState().oneTrust.preferences, targeting: OneTrustConsentStatus.DENIED }
    store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
    jest.runAllTimers()
    if (isReset) store.dispatch(clearStore())
    await handleClearUserCachedData()
    if (isReset) store.dispatch(setOneTrustEnabled(true))
    jest.runAllTimers()
    expect(startApp().store.getState().oneTrust).toMatchObject({ preferences, consentFlowCompleted: true })
  })

  it('keeps the state in memory and the device settings, including falsy ones', async () => {
    const { store, localStorage, storageInstance, handleClearUserCachedData } = startApp()
    const overrides = { testOne: { name: 'variant', enabled: true } }
    store.dispatch(setABTestOverride(overrides))
    jest.runAllTimers()
    localStorage.save('isFreshInstallPersisted', false)
    localStorage.save('countdownDevOverrideSeconds', 0)
    localStorage.save('orvaneServerUrl', '')
    localStorage.save('accountVerifiedModalShownToUserIds', ['u1'])
    localStorage.save('bypassBackupUserId', true)
    localStorage.save('showDeveloperShelves', true)
    storageInstance.set('REACT_QUERY_OFFLINE_CACHE', '{}')
    const before = store.getState()

    await handleClearUserCachedData()
    expect(store.getState()).toEqual(before)
    expect({ ...window.localStorage }).toEqual({
      'default:isFreshInstallPersisted': 'boolean:false',
      'default:countdownDevOverrideSeconds': 'number:0',
      'default:orvaneServerUrl': 'string:',
      'default:accountVerifiedModalShownToUserIds': 'string:["u1"]',
      'default:bypassBackupUserId': 'boolean:true',
    })
    jest.runAllTimers()
    expect(startApp().store.getState().devMenu.abTestOverrides).toEqual(overrides)
  })

  it('does not write the store again before its next change', async () => {
    const { store, handleClearUserCachedData } = startApp()
    store.dispatch(setLanguage('pl'))
    await handleClearUserCachedData()
    jest.runAllTimers()
    expect(window.localStorage).toHaveLength(0)
    store.dispatch(setLanguage('fr'))
    jest.runAllTimers()
    expect(startApp().store.getState().persistedLocalData.language).toBe('fr')
  })
})
