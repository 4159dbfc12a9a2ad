import {
  acceptAllConsent,
  declineAllConsent,
  getConsentStatusForCategory,
  initializeOneTrustSDK,
  subscribeToConsentChanges,
} from '@/platform/services/consentSdk'
import { stateChangedInOtherTab } from '@/state/slices'
import {
  type ConsentPreferences,
  initialize,
  markAsInitialized,
  OneTrustConsentStatus,
  setConsentFlowCompleted,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { branchFirstOpenCompleted } from '@/state/slices/sessionSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { consentBasedServiceRegistry } from './consentBasedServiceRegistry'
import { registerConsentServiceListeners } from './consentServiceListeners'
import {
  canInitializeAdjust,
  canInitializeBranch,
  canInitializeIterable,
  shouldTeardownBranch,
} from './consentServiceRequirements'

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus
const everywhere = (status: OneTrustConsentStatus): ConsentPreferences => ({
  necessary: GIVEN,
  performance: status,
  functional: status,
  targeting: status,
  socialMedia: status,
})

registerConsentServiceListeners()

const calls: string[] = []
/** Returns the service calls since `takeCalls` was last called. */
const takeCalls = () => calls.splice(0)
const createService = (name: string) => ({
  setTrackingEnabled: (isEnabled: boolean) => void calls.push(`${name} ${isEnabled}`),
})
let hasOpened = false

beforeEach(() => {
  store.dispatch(clearStore())
  hasOpened = true
  consentBasedServiceRegistry.registerBranchInitializer({
    ...createService('links'),
    isFirstOpenCompleted: () => hasOpened,
  })
  consentBasedServiceRegistry.registerAdjustService(createService('attribution'))
  consentBasedServiceRegistry.registerIterableInitializer({
    ...createService('crm'),
    init: async () => void calls.push('crm starts'),
  })
  takeCalls()
})

it.each([
  ['disabled', false, false, GIVEN, { can: true, mustStop: false }],
  ['disabled', false, true, DENIED, { can: true, mustStop: false }],
  ['enabled, but not started', true, false, GIVEN, { can: false, mustStop: false }],
  ['enabled, but not started', true, false, DENIED, { can: false, mustStop: false }],
  ['enabled', true, true, GIVEN, { can: true, mustStop: false }],
  ['enabled', true, true, DENIED, { can: false, mustStop: true }],
  ['enabled', true, true, NOT_YET_GATHERED, { can: false, mustStop: false }],
])(
  'decides on tracking if the consent service is %s (on: %s, initialized: %s) and consent is %s',
  (_, isOn, isInitialized, status, { can, mustStop }) => {
    store.dispatch(setOneTrustEnabled(isOn))
    store.dispatch(updatePreferences(everywhere(status)))
    if (isInitialized)
      store.dispatch(markAsInitialized({ preferences: everywhere(status), shouldShowBanner: false }))
    const state = store.getState()
    expect(
      [canInitializeAdjust, canInitializeBranch, canInitializeIterable].map((ask) => ask(state)),
    ).toEqual([can, can, can])
    expect(shouldTeardownBranch(state)).toBe(mustStop)
  },
)

it('enables tracking in all services if the consent service is disabled', () => {
  store.dispatch(markAsInitialized({ preferences: everywhere(GIVEN), shouldShowBanner: false }))
  expect(takeCalls()).toEqual(['links true', 'attribution true', 'crm starts', 'crm true'])
})

it('updates the three services when the viewer answers the banner and changes their consent', () => {
  store.dispatch(setOneTrustEnabled(true))
  store.dispatch(initialize())
  expect(takeCalls()).toEqual([])

  store.dispatch(markAsInitialized({ preferences: everywhere(NOT_YET_GATHERED), shouldShowBanner: true }))
  expect(takeCalls()).toEqual(['crm starts', 'crm false'])

  // The banner closes before the viewer's choices are known.
  store.dispatch(setConsentFlowCompleted(true))
  expect(takeCalls()).toEqual(['attribution false'])
  store.dispatch(updatePreferences({ functional: DENIED, socialMedia: GIVEN }))
  expect(takeCalls()).toEqual(['links true', 'attribution true', 'crm starts', 'crm false'])
  store.dispatch(updatePreferences({ socialMedia: DENIED }))
  expect(takeCalls()).toEqual(['links false', 'attribution false', 'crm starts', 'crm false'])
})

it('enables tracking in Branch only after it has reported the first link', () => {
  hasOpened = false
  store.dispatch(markAsInitialized({ preferences: everywhere(GIVEN), shouldShowBanner: false }))
  expect(takeCalls()).not.toContain('links true')
  hasOpened = true
  store.dispatch(branchFirstOpenCompleted())
  expect(takeCalls()).toEqual(['links true'])
})

it('updates the services once after a refusal in another browser tab', () => {
  store.dispatch(setOneTrustEnabled(true))
  store.dispatch(markAsInitialized({ preferences: everywhere(GIVEN), shouldShowBanner: false }))
  takeCalls()
  const state = store.getState()
  const refused = { ...state, oneTrust: { ...state.oneTrust, preferences: everywhere(DENIED) } }
  store.dispatch(stateChangedInOtherTab(refused))
  expect(takeCalls()).toEqual(['links false', 'attribution false', 'crm starts', 'crm false'])
  // Simulates a change in the other tab that doesn't affect consent.
  store.dispatch(stateChangedInOtherTab({ ...refused, seriesProgress: {} }))
  expect(takeCalls()).toEqual([])
})

it('stores a refusal on a full device by deleting cached responses', async () => {
  window.fetch = async () => ({ ok: true, json: async () => ({ categories: [{ id: 'C0003' }] }) }) as Response
  await initializeOneTrustSDK({ storageLocation: '', appId: '', language: 'en' })
  await acceptAllConsent()
  const onChange = jest.fn()
  subscribeToConsentChanges([], onChange)

  const cachedResponse = 'default:REACT_QUERY_OFFLINE_CACHE:["shelves"]'
  window.localStorage.setItem(cachedResponse, '{}')
  const { setItem } = Storage.prototype
  jest.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (this.getItem(cachedResponse)) throw new DOMException('full', 'QuotaExceededError')
    setItem.call(this, key, value)
  })
  await declineAllConsent()
  expect(onChange).toHaveBeenCalledWith('C0003', false)
  expect(await getConsentStatusForCategory('C0003')).toBe(false)
})
