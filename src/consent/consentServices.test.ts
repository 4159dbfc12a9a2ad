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

/** What the services were told since the last look, in order. */
const told: string[] = []
const takeTold = () => told.splice(0)
const createService = (name: string) => ({
  setTrackingEnabled: (isEnabled: boolean) => void told.push(`${name} ${isEnabled}`),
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
    init: async () => void told.push('crm starts'),
  })
  takeTold()
})

it.each([
  ['off', false, false, GIVEN, { can: true, mustStop: false }],
  ['off', false, true, DENIED, { can: true, mustStop: false }],
  ['on, but not known yet', true, false, GIVEN, { can: false, mustStop: false }],
  ['on, but not known yet', true, false, DENIED, { can: false, mustStop: false }],
  ['on', true, true, GIVEN, { can: true, mustStop: false }],
  ['on', true, true, DENIED, { can: false, mustStop: true }],
  ['on', true, true, NOT_YET_GATHERED, { can: false, mustStop: false }],
])('with consent %s (%s, %s) and the answer %s', (_, isOn, isInitialized, status, { can, mustStop }) => {
  store.dispatch(setOneTrustEnabled(isOn))
  store.dispatch(updatePreferences(everywhere(status)))
  if (isInitialized)
    store.dispatch(markAsInitialized({ preferences: everywhere(status), shouldShowBanner: false }))
  const state = store.getState()
  expect([canInitializeAdjust, canInitializeBranch, canInitializeIterable].map((ask) => ask(state))).toEqual([
    can,
    can,
    can,
  ])
  expect(shouldTeardownBranch(state)).toBe(mustStop)
})

it('tells everybody to track where there is no consent service', () => {
  store.dispatch(markAsInitialized({ preferences: everywhere(GIVEN), shouldShowBanner: false }))
  expect(takeTold()).toEqual(['links true', 'attribution true', 'crm starts', 'crm true'])
})

it('tells the three services what their rules say, from the question to the answer', () => {
  store.dispatch(setOneTrustEnabled(true))
  store.dispatch(initialize())
  expect(takeTold()).toEqual([])

  store.dispatch(markAsInitialized({ preferences: everywhere(NOT_YET_GATHERED), shouldShowBanner: true }))
  expect(takeTold()).toEqual(['crm starts', 'crm false'])

  // The flow is over before the service tells what was chosen.
  store.dispatch(setConsentFlowCompleted(true))
  expect(takeTold()).toEqual(['attribution false'])
  store.dispatch(updatePreferences({ functional: DENIED, socialMedia: GIVEN }))
  expect(takeTold()).toEqual(['links true', 'attribution true', 'crm starts', 'crm false'])
  store.dispatch(updatePreferences({ socialMedia: DENIED }))
  expect(takeTold()).toEqual(['links false', 'attribution false', 'crm starts', 'crm false'])
})

it('tells the link service once it has opened', () => {
  hasOpened = false
  store.dispatch(markAsInitialized({ preferences: everywhere(GIVEN), shouldShowBanner: false }))
  expect(takeTold()).not.toContain('links true')
  hasOpened = true
  store.dispatch(branchFirstOpenCompleted())
  expect(takeTold()).toEqual(['links true'])
})

it('tells everybody what was refused in another tab, once', () => {
  store.dispatch(setOneTrustEnabled(true))
  store.dispatch(markAsInitialized({ preferences: everywhere(GIVEN), shouldShowBanner: false }))
  takeTold()
  const state = store.getState()
  const refused = { ...state, oneTrust: { ...state.oneTrust, preferences: everywhere(DENIED) } }
  store.dispatch(stateChangedInOtherTab(refused))
  expect(takeTold()).toEqual(['links false', 'attribution false', 'crm starts', 'crm false'])
  // It follows whatever the other one stores.
  store.dispatch(stateChangedInOtherTab({ ...refused, seriesProgress: {} }))
  expect(takeTold()).toEqual([])
})

it('hears and keeps a refusal on a full device, where kept answers make room', async () => {
  window.fetch = async () => ({ ok: true, json: async () => ({ categories: [{ id: 'C0003' }] }) }) as Response
  await initializeOneTrustSDK({ storageLocation: '', appId: '', language: 'en' })
  await acceptAllConsent()
  const heard = jest.fn()
  subscribeToConsentChanges([], heard)

  const answer = 'default:REACT_QUERY_OFFLINE_CACHE:["shelves"]'
  window.localStorage.setItem(answer, '{}')
  const { setItem } = Storage.prototype
  jest.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (this.getItem(answer)) throw new DOMException('full', 'QuotaExceededError')
    setItem.call(this, key, value)
  })
  await declineAllConsent()
  expect(heard).toHaveBeenCalledWith('C0003', false)
  expect(await getConsentStatusForCategory('C0003')).toBe(false)
})
