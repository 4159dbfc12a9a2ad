import {
  dismissConsentBanner,
  everythingRefused,
  markAsInitialized,
  OneTrustConsentStatus,
  setConsentFlowCompleted,
  setOneTrustEnabled,
  updatePreferences,
} from './slices/oneTrustSlice'
import { setLanguage, setRegionCode, setStoreCountryOverride } from './slices/persistedLocalDataSlice'
import { replaceLocalSeriesProgress, updateLocalSeriesProgress } from './slices/seriesProgressSlice'
import { clearStore } from './slices/userSlice'

jest.mock('@/texts/defaultLanguage', () => ({ getDefaultLanguage: () => 'de' }))

const progress = { currentEpisodeId: 7, currentPosition: 5, currentDuration: 9, countdownExpiresAt: null }

/** Simulates a launch: all modules are loaded again, and read the storage. */
function startApp() {
  jest.resetModules()
  return {
    ...jest.requireActual<typeof import('./store')>('./store'),
    ...jest.requireActual<typeof import('./storage/localStorage')>('./storage/localStorage'),
    ...jest.requireActual<typeof import('./clearUserCachedData')>('./clearUserCachedData'),
    ...jest.requireActual<typeof import('./reportError')>('./reportError'),
  }
}

const storeText = (key: string, text: string) =>
  window.localStorage.setItem(`default:${key}`, `string:${text}`)

/** Simulates a full storage. */
function refuseToStore(isRefused: (key: string) => boolean) {
  const { setItem } = Storage.prototype
  return jest.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (isRefused(key)) throw new DOMException('full', 'QuotaExceededError')
    setItem.call(this, key, value)
  })
}

/** Tells all tabs that another one has changed these keys. Browsers do this with a delay. */
function deliverChanges(keys = Object.keys(window.localStorage)) {
  for (const key of keys) window.dispatchEvent(new StorageEvent('storage', { key }))
}

beforeEach(() => {
  jest.useFakeTimers()
  window.localStorage.clear()
})

describe('restoring the store', () => {
  it('restores the stored fields, and uses the initial values of the others', () => {
    storeText('persistedLocalData/language', '"pl"')
    storeText('persistedLocalData/visitorInfo', '{"visitorId":"v","visitId":""}')
    storeText('persistedLocalData/forgottenField', '1')
    storeText('forgottenSlice/field', '1')
    storeText('session/isAppReady', 'true')
    const preferences = { necessary: OneTrustConsentStatus.GIVEN }
    storeText(
      'oneTrust',
      JSON.stringify({ oneTrust: { preferences, isInitialized: true, consentFlowCompleted: true } }),
    )
    const state = startApp().store.getState()

    expect(state.persistedLocalData).toMatchObject({ language: 'pl', discoveryShownCount: 0 })
    expect(state.persistedLocalData.visitorInfo.visitorId).toBe('v')
    expect(state.persistedLocalData).not.toHaveProperty('forgottenField')
    expect(state.session.isAppReady).toBe(false)
    expect(state).not.toHaveProperty('forgottenSlice')
    expect(state.oneTrust).toMatchObject({ preferences, isInitialized: false, consentFlowCompleted: true })
  })

  it('reads the single record of earlier releases, and leaves it for a return to them', () => {
    const old = {
      persistedLocalData: { language: 'pl', storeCountryCodeOverride: 'FR' },
      seriesProgress: { 7: progress, 8: progress },
      devMenu: 'no record',
    }
    storeText('root', JSON.stringify(old))
    const { store } = startApp()
    expect(store.getState()).toMatchObject({ ...old, devMenu: {} })

    store.dispatch(setLanguage('tr'))
    store.dispatch(setStoreCountryOverride(undefined))
    store.dispatch(replaceLocalSeriesProgress({ 8: store.getState().seriesProgress[8] as never }))
    jest.runAllTimers()
    const { persistedLocalData, seriesProgress } = startApp().store.getState()
    expect(persistedLocalData.language).toBe('tr')
    expect(persistedLocalData.storeCountryCodeOverride).toBeUndefined()
    expect(seriesProgress).toEqual({ 8: progress })
    expect(window.localStorage.getItem('default:root')).toBe(`string:${JSON.stringify(old)}`)
  })

  it('keeps auto-unlock off if an earlier release could not send this to the service', () => {
    const stored = { ...progress, isAutoUnlock: true, isTurningAutoUnlockOff: true }
    storeText('seriesProgress/7', JSON.stringify(stored))
    const restored = startApp().store.getState().seriesProgress[7]
    expect(restored).toEqual({ ...progress, isAutoUnlock: true, autoUnlockChoice: false })
  })

  const variant = { name: 'any', enabled: true }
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
    storeText('seriesProgress/8', JSON.stringify(progress))
    storeText('persistedLocalData/regionCode', '"PL"')
    storeText(`${slice}/${field}`, JSON.stringify(stored))
    const state = startApp().store.getState()

    expect(state[slice as 'devMenu'][field as 'abTestOverrides']).toEqual(expected)
    expect(state.persistedLocalData.regionCode).toBe('PL')
    expect(state.seriesProgress[8]).toEqual(progress)
  })

  it.each(['{"persistedLocalData"', 'null', '[]', ''])('uses the initial state for the text %j', (text) => {
    for (const key of ['root', 'persistedLocalData/language', 'oneTrust']) storeText(key, text)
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

  it('restores an answer to the consent banner, even if the consent service has not started yet', () => {
    const { store } = startApp()
    store.dispatch(updatePreferences(everythingRefused))
    store.dispatch(dismissConsentBanner())
    expect(startApp().store.getState().oneTrust.preferences).toEqual(everythingRefused)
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

test('writes only the fields whose values have changed', () => {
  const { store } = startApp()
  store.dispatch(replaceLocalSeriesProgress({ 7: progress, 8: progress } as never))
  jest.runAllTimers()
  const setItem = jest.spyOn(Storage.prototype, 'setItem')
  store.dispatch(
    replaceLocalSeriesProgress({ 7: { ...progress }, 8: { ...progress, currentPosition: 6 } } as never),
  )
  jest.runAllTimers()
  expect(setItem.mock.calls.map(([key]) => key)).toEqual(['default:seriesProgress/8'])
})

test('writes the other fields if one is refused, and repeats the failed write with the next change', () => {
  const { store } = startApp()
  const refusal = refuseToStore((key) => key.endsWith('/language'))
  store.dispatch(setRegionCode('PL'))
  store.dispatch(setLanguage('pl'))
  jest.runAllTimers()
  expect(startApp().store.getState().persistedLocalData).toMatchObject({ language: 'de', regionCode: 'PL' })
  refusal.mockRestore()
  store.dispatch(setRegionCode('FR'))
  jest.runAllTimers()
  expect(startApp().store.getState().persistedLocalData).toMatchObject({ language: 'pl', regionCode: 'FR' })
})

test('repeats a failed write of the consent choices with the next action, and reports it once', () => {
  const { store, setErrorReporter } = startApp()
  const report = jest.fn()
  setErrorReporter(report)
  const preferences = { ...store.getState().oneTrust.preferences, targeting: OneTrustConsentStatus.DENIED }
  const refusal = refuseToStore((key) => key.endsWith(':oneTrust'))
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
  store.dispatch(setRegionCode('DE'))
  refusal.mockRestore()
  store.dispatch(setRegionCode('PL'))
  expect(report).toHaveBeenCalledTimes(1)
  expect(startApp().store.getState().oneTrust).toMatchObject({ preferences, consentFlowCompleted: true })
})

test('deletes the stored state and consent choices, and stores the state again with its next change', () => {
  const { store, storePersistor, storageInstance } = startApp()
  const { preferences } = store.getState().oneTrust
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
  store.dispatch(setLanguage('pl'))
  jest.runAllTimers()
  storePersistor.purge()
  expect(storageInstance.getAllKeys()).toEqual([])
  store.dispatch(setRegionCode('PL'))
  jest.runAllTimers()
  expect(startApp().store.getState().persistedLocalData).toMatchObject({ language: 'pl', regionCode: 'PL' })
})

test('keeps the changes of two browser tabs that have not received them from each other yet', () => {
  startApp().store.dispatch(setLanguage('fr'))
  jest.runAllTimers()
  const [one, other] = [startApp(), startApp()]
  other.store.dispatch(setLanguage('pl'))
  other.store.dispatch(updateLocalSeriesProgress({ seriesId: 8, seriesSlug: '', newProgress: {} }))
  one.store.dispatch(setRegionCode('PL'))
  one.store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: '', newProgress: {} }))
  jest.runAllTimers()
  const { persistedLocalData, seriesProgress } = startApp().store.getState()
  expect(persistedLocalData).toMatchObject({ language: 'pl', regionCode: 'PL' })
  expect(Object.keys(seriesProgress)).toEqual(['7', '8'])

  const stored = { ...window.localStorage }
  const { devMenu } = one.store.getState()
  deliverChanges()
  jest.runAllTimers()
  for (const { store } of [one, other]) {
    expect(store.getState()).toMatchObject({ persistedLocalData, seriesProgress })
  }
  expect(one.store.getState().devMenu).toBe(devMenu)
  // A tab must not write back what it has loaded, or the two tabs would notify each other forever.
  expect({ ...window.localStorage }).toEqual(stored)
})

test("neither loads nor overwrites the next viewer's data in a tab of the previous viewer", () => {
  storeText('viewerId', 'anna')
  const { store } = startApp()
  storeText('viewerId', 'bert')
  storeText('seriesProgress/8', JSON.stringify(progress))
  const stored = { ...window.localStorage }
  deliverChanges()
  expect(store.getState().seriesProgress).toEqual({})

  store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: '', newProgress: {} }))
  jest.runAllTimers()
  expect({ ...window.localStorage }).toEqual(stored)
})

test('shares consent with all browser tabs, even if they have different viewers', () => {
  storeText('viewerId', 'anna')
  const { store } = startApp()
  const { preferences } = store.getState().oneTrust
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
  storeText('viewerId', 'bert')
  const other = startApp()
  other.store.dispatch(updatePreferences(everythingRefused))
  other.store.dispatch(dismissConsentBanner())
  deliverChanges()
  // The viewer may close the other tab before they have left its preference center.
  const refusal = { preferences: everythingRefused, isInitialized: true }
  expect(store.getState().oneTrust).toMatchObject({ ...refusal, showConsentBanner: true })
  other.store.dispatch(setConsentFlowCompleted(true))
  deliverChanges()
  expect(store.getState().oneTrust).toMatchObject({ ...refusal, showConsentBanner: false })
  expect(window.localStorage.getItem('default:oneTrust')).not.toContain('isInitialized')
})

describe('clearing the cached data of a user', () => {
  it.each([
    { change: 'a login', isReset: false },
    { change: 'a sign-out', isReset: true },
  ])('keeps a refusal of consent, even if the app is killed right after $change', ({ isReset }) => {
    const { store, handleClearUserCachedData } = startApp()
    const preferences = { ...store.getState().oneTrust.preferences, targeting: OneTrustConsentStatus.DENIED }
    store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
    jest.runAllTimers()
    if (isReset) store.dispatch(clearStore())
    handleClearUserCachedData()
    if (isReset) store.dispatch(setOneTrustEnabled(true))
    jest.runAllTimers()
    expect(startApp().store.getState().oneTrust).toMatchObject({ preferences, consentFlowCompleted: true })
  })

  it('keeps the state in memory and the device settings, but nothing else', () => {
    const { store, localStorage, storageInstance, handleClearUserCachedData } = startApp()
    store.dispatch(setLanguage('pl'))
    localStorage.save('isFreshInstallPersisted', false)
    localStorage.save('accountVerifiedModalShownToUserIds', ['u1'])
    const kept = { ...window.localStorage }
    localStorage.save('showDeveloperShelves', true)
    storageInstance.set('REACT_QUERY_OFFLINE_CACHE', '{}')
    storageInstance.set('seriesProgress/8', JSON.stringify(progress))
    storageInstance.set('root', '{}')
    const before = store.getState()

    handleClearUserCachedData()
    expect(store.getState()).toEqual(before)
    expect({ ...window.localStorage }).toMatchObject(kept)
    for (const key of ['showDeveloperShelves', 'REACT_QUERY_OFFLINE_CACHE', 'seriesProgress/8', 'root']) {
      expect(storageInstance.getAllKeys()).not.toContain(key)
    }
  })

  it("stores the viewer's data again, and goes on to store their changes", () => {
    storeText('viewerId', 'anna')
    const { store, handleClearUserCachedData } = startApp()
    store.dispatch(setLanguage('pl'))
    handleClearUserCachedData()
    store.dispatch(setRegionCode('PL'))
    jest.runAllTimers()
    const { persistedLocalData, user } = startApp().store.getState()
    expect([persistedLocalData.language, persistedLocalData.regionCode, user.userId]).toEqual([
      'pl',
      'PL',
      'anna',
    ])
  })

  it('changes nothing in the other browser tabs of the viewer', () => {
    startApp().store.dispatch(setLanguage('pl'))
    jest.runAllTimers()
    const [one, other] = [startApp(), startApp()]
    const handleChange = jest.fn()
    other.store.subscribe(handleChange)
    one.handleClearUserCachedData()
    deliverChanges()
    expect(handleChange).not.toHaveBeenCalled()
  })
})
