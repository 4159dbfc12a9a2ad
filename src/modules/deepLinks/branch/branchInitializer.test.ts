import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import * as platform from '@/platform/links/linkService'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import {
  everythingAllowed,
  markAsInitialized,
  OneTrustConsentStatus,
  setConsentFlowCompleted,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { BranchInitializer } from './branchInitializer'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/platform/links/linkService')

const service = jest.mocked(platform)
const reports = () => jest.mocked(sendErrorToSentry).mock.calls.map(([{ name }]) => name)
const overrides = () => store.getState().devMenu.abTestOverrides
const session = () => store.getState().session
const open = (params: Record<string, unknown> | null, error: string | null = null) =>
  service.followLinkOpenings.mock.calls[0]?.[0].onOpenComplete({ params, error })

/** Simulates that the consent service has started and doesn't need to show its banner. */
function resolveConsent() {
  store.dispatch(setOneTrustEnabled(true))
  store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: false }))
}

beforeEach(() => {
  jest.clearAllMocks()
  store.dispatch(clearStore())
  resolveConsent()
  service.hasLinkService.mockReturnValue(true)
  service.readLatestLinkData.mockResolvedValue(null)
})

test('starts once, and identifies a viewer who was set during the start', async () => {
  const branch = new BranchInitializer()
  branch.applyUserDataForTracking('anna')
  await Promise.all([branch.init(), branch.init()])
  await branch.init()
  expect(service.followLinkOpenings).toHaveBeenCalledTimes(1)
  expect(service.setLinkServiceIdentity.mock.calls).toEqual([['anna']])
  branch.applyUserDataForTracking('ben')
  expect(service.setLinkServiceIdentity).toHaveBeenLastCalledWith('ben')
})

test('applies a refusal only after Branch has tried to load the first link', async () => {
  const branch = new BranchInitializer()
  await branch.init()
  store.dispatch(updatePreferences({ socialMedia: OneTrustConsentStatus.DENIED }))
  branch.setTrackingEnabled(false)
  expect(service.setLinkServiceTracking).not.toHaveBeenCalled()
  open(null, 'offline')
  expect(service.setLinkServiceTracking.mock.calls).toEqual([[false]])
})

test('applies a refusal immediately after Branch was offline', async () => {
  const branch = new BranchInitializer()
  await branch.init()
  store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: true }))
  open(null, 'offline')
  branch.setTrackingEnabled(false)
  expect(service.setLinkServiceTracking.mock.calls).toEqual([[false]])
})

test('does not change the tracking while the consent banner is open', async () => {
  await new BranchInitializer().init()
  store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: true }))
  open(null)
  expect(service.setLinkServiceTracking).not.toHaveBeenCalled()
})

test('identifies the viewer once they have consented', async () => {
  const { GIVEN, DENIED } = OneTrustConsentStatus
  store.dispatch(updatePreferences({ socialMedia: DENIED }))
  const branch = new BranchInitializer()
  await branch.init()
  open(null)
  branch.applyUserDataForTracking('anna')
  expect(service.setLinkServiceIdentity).not.toHaveBeenCalled()
  store.dispatch(updatePreferences({ socialMedia: GIVEN }))
  branch.setTrackingEnabled(true)
  expect(service.setLinkServiceIdentity.mock.calls).toEqual([['anna']])
})

test('identifies a viewer who consents after Branch was offline', async () => {
  const { GIVEN, DENIED } = OneTrustConsentStatus
  store.dispatch(updatePreferences({ socialMedia: DENIED }))
  const branch = new BranchInitializer()
  await branch.init()
  branch.applyUserDataForTracking('anna')
  open(null, 'offline')
  store.dispatch(updatePreferences({ socialMedia: GIVEN }))
  branch.setTrackingEnabled(true)
  expect(service.setLinkServiceIdentity.mock.calls).toEqual([['anna']])
})

test('ignores a launch without link data', async () => {
  await new BranchInitializer().init()
  open(null, 'offline')
  open({ unleashOverrides: null, seriesId: null })
  expect(reports()).toEqual(['BranchDeeplinkError'])
  expect(session().deeplinkNavigation).toBeUndefined()
})

test('tries again after a failed start', async () => {
  service.readLatestLinkData.mockRejectedValue(new Error('no data'))
  service.followLinkOpenings.mockImplementationOnce(() => {
    throw new Error('no service')
  })
  const branch = new BranchInitializer()
  await branch.init()
  expect(reports()).toEqual(['BranchGetLatestReferringParamsError', 'BranchInitializationError'])
  await branch.init()
  expect(service.followLinkOpenings).toHaveBeenCalledTimes(2)
})

test('opens the series of a link, even if Branch also reports an error', async () => {
  const branch = new BranchInitializer()
  await branch.init()
  open({ '+clicked_branch_link': true, seriesId: 7, episodeNumber: 3, '~id': 'a' }, 'late')
  expect(reports()).toEqual(['BranchDeeplinkError'])
  expect(session().deeplinkNavigation).toEqual({
    screenName: '/playlist',
    params: { seriesId: '7', episodeNumber: '3', source: 'branch' },
  })
})

test('follows a link again after another click, but not after a new launch or a double tap', async () => {
  const click = { '+clicked_branch_link': true, '+click_timestamp': 100, '~id': 'a', seriesId: 7 }
  await new BranchInitializer().init()
  open(click)
  expect(session().deeplinkNavigation).toBeDefined()

  store.dispatch(clearStore())
  resolveConsent()
  handleClearUserCachedData()
  service.readLatestLinkData.mockResolvedValue(click)
  await new BranchInitializer().init()
  expect(session().deeplinkNavigation).toBeUndefined()
  open({ ...click, '+click_timestamp': 101 })
  expect(session().deeplinkNavigation).toBeUndefined()
  open({ ...click, '+click_timestamp': 110 })
  expect(session().deeplinkNavigation).toBeDefined()
})

test('queues the newest link until the viewer has decided on consent', async () => {
  store.dispatch(setConsentFlowCompleted(false))
  service.readLatestLinkData.mockResolvedValue({ '+clicked_branch_link': true, seriesId: 7 })
  await new BranchInitializer().init()
  open({ '+clicked_branch_link': true, seriesId: 8 })
  expect(session().deeplinkNavigation).toBeUndefined()
  expect(session().queuedDeeplinkPendingConsent).toMatchObject({ params: { seriesId: 8 }, source: 'branch' })
})

const one = { testKey: 'testOne', variantName: 'a', payload: { n: 1 } }
const two = { testKey: 'testTwo', variantName: 'b' }
const fields = { enabled: true, feature_enabled: true }

test.each([
  {
    unleashOverrides: [one, two],
    applied: {
      testOne: { name: 'a', ...fields, payload: { type: 'json', value: '{"n":1}' } },
      testTwo: { name: 'b', ...fields },
    },
    report: [],
  },
  { unleashOverrides: [], report: ['BranchUnleashOverridesEmptyError'] },
  { unleashOverrides: [one, { testKey: 'testTwo' }], report: ['BranchUnleashOverridesParseError'] },
  { unleashOverrides: JSON.stringify([one]), report: ['BranchUnleashOverridesParseError'] },
])(
  'applies the overrides $unleashOverrides of an opening without a link',
  async ({ applied, report, ...data }) => {
    store.dispatch(setConsentFlowCompleted(false))
    await new BranchInitializer().init()
    open({ ...data, seriesId: 7 })
    expect(overrides()).toEqual(applied)
    expect(reports()).toEqual(report)
    expect(session().queuedDeeplinkPendingConsent).toBeUndefined()
    expect(jest.mocked(trackInfo).mock.calls.map(([name]) => name)).toContain('deeplink_branch_open-complete')
  },
)
