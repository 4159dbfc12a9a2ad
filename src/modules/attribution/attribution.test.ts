import { createHash as mockHash } from 'node:crypto'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { registerTrackingServices } from '@/consent/registerTrackingServices'
import type { SeriesProgress } from '@/contract/records/progress'
import { expectFirstScreen } from '@/platform/launch/firstScreen'
import * as platform from '@/platform/services/attribution'
import type { AdvertisingIds, Attribution } from '@/platform/services/attribution.types'
import { setOnboardingFinished } from '@/state/slices/onboardingSlice'
import {
  everythingAllowed,
  markAsInitialized,
  OneTrustConsentStatus,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { clearStore, setUser, type UserRecord } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { AdjustService } from './adjustService'
import { getSlugFromAttribution } from './campaign'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/platform/services/attribution')
jest.mock('@/platform/device/digest', () => ({
  digest: async (text: string, algorithm: string) => mockHash(algorithm).update(text).digest('hex'),
}))

const signIn = (userId: string, email: string | null = null) =>
  store.dispatch(setUser({ userId, email } as UserRecord))
/** SHA-256 of "anna@example.com". */
const emailHash = 'f7d54c22dda5b1780276601cd005909b70543fc4a6ba72d735b4cb9bbb611f01'
const service = jest.mocked(platform)
const { GIVEN, DENIED } = OneTrustConsentStatus

/** Response bodies by the last part of the request's path. Requests without an entry fail. */
let responses: Record<string, object | undefined>
const requests: { path: string; body?: unknown }[] = []

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  requests.length = 0
  responses = {
    geolocation: { geo: { ip: '1.2.3.4', countryCode: 'US', city: 'New York' } },
    'facebook-ids': { fbIds: { fbclid: 'click', fbpid: null } },
    'save-device-device': {},
  }
  window.fetch = jest.fn(async (url: string, { body }: RequestInit) => {
    const path = new URL(url).pathname.split('/').at(-1) ?? ''
    requests.push({ path, body: body && JSON.parse(String(body)) })
    if (!responses[path]) throw new Error(`No response for ${path}`)
    return Response.json(responses[path])
  }) as unknown as typeof fetch
  service.hasAttribution.mockReturnValue(true)
  service.trackAttributionEvent.mockReturnValue(true)
  service.readAdvertisingIds.mockResolvedValue({ adId: 'ad', googleAdId: 'google' })
  expectFirstScreen()
  jest.runAllTimers()
  resetStore()
})

const allowEverything = () =>
  store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: false }))

/** Resets the store to a new viewer, who doesn't have to answer a consent banner. */
function resetStore() {
  store.dispatch(clearStore())
  signIn('anna', ' Anna@Example.com ')
  allowEverything()
}

const pass = (ms = 20) => jest.advanceTimersByTimeAsync(ms)
const paths = () => requests.map(({ path }) => path)
const tracked = (name: string) =>
  jest.mocked(trackInfo).mock.calls.flatMap(([event, payload]) => (event === name ? [payload] : []))
function watchMoonbound() {
  const newProgress = { currentEpisodeId: 75 } as SeriesProgress
  store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: 'moonbound', newProgress }))
}
const reports = () => jest.mocked(sendErrorToSentry).mock.calls.map(([{ name }]) => name)

test.each<[string, Attribution, string | undefined]>([
  ['the slug of the creative first', { creative: 'a [one] b', adgroup: '[two]', campaign: '[three]' }, 'one'],
  ['no slug from empty brackets', { creative: '[]', adgroup: 'x[two]', campaign: '[three]' }, 'two'],
  ['a slug in encoded brackets', { creative: null, campaign: 'DeepLink %5Bthree%5D' }, 'three'],
  ['a slug in plain brackets rather than in encoded ones', { campaign: '%5Bencoded%5D [plain]' }, 'plain'],
  ['no slug from brackets with lower-case encoding', { campaign: '%5bthree%5d' }, undefined],
  ['no slug from incomplete brackets', { creative: ']one[', campaign: 'three' }, undefined],
])('reads %s', (_, attribution, slug) => {
  expect(getSlugFromAttribution(attribution)).toBe(slug)
})

test('starts the service once, with the data of the viewer, and then sends earlier events', async () => {
  const adjust = new AdjustService()
  void adjust.trackEvent('view_content')
  await Promise.all([adjust.initialize(), adjust.initialize()])
  await pass()
  expect(service.startAttribution).toHaveBeenCalledTimes(1)
  expect(service.startAttribution.mock.calls[0]?.[0].userId).toBe('anna')
  expect(tracked('adjust-event-tracked')).toEqual([{ event: 'view_content', token: expect.any(String) }])
  expect(service.trackAttributionEvent).toHaveBeenCalledTimes(1)
  const params = Object.fromEntries(service.addPartnerParameter.mock.calls)
  expect(params).toEqual({
    external_id: 'anna',
    em: emailHash,
    country: expect.stringMatching(/^[0-9a-f]{64}$/),
    ct: '350c754ba4d38897693aa077ef43072a859d23f613443133fecbbd90a3512ca5',
    ip: '1.2.3.4',
    fb_clid: expect.stringMatching(/^fb\.1\.\d+\.click$/),
  })

  signIn('ben')
  await adjust.initialize()
  await pass()
  expect(service.startAttribution).toHaveBeenCalledTimes(1)
  const devices = requests.filter(({ path }) => path === 'save-device-device')
  expect(devices).toHaveLength(2)
  expect(devices[1]?.body).toMatchObject({ adId: 'ad', platformAdId: 'google', googleAdId: 'google' })
  expect(store.getState().persistedLocalData.adData.adId).toBe('ad')
})

test('starts with the data of a viewer who has signed in while it waited for consent', async () => {
  store.dispatch(clearStore())
  const adjust = new AdjustService()
  void adjust.initialize()
  await pass()
  signIn('ben')
  void adjust.initialize()
  allowEverything()
  await pass()
  expect(service.startAttribution.mock.calls).toEqual([[expect.objectContaining({ userId: 'ben' })]])
  expect(Object.fromEntries(service.addPartnerParameter.mock.calls)).toMatchObject({ external_id: 'ben' })
})

test("removes the previous viewer's email address from the service", async () => {
  signIn('ben')
  await new AdjustService().initialize()
  expect(service.forgetViewerParameters).toHaveBeenCalledTimes(1)
  const [forget] = service.forgetViewerParameters.mock.invocationCallOrder
  const [add] = service.addPartnerParameter.mock.invocationCallOrder
  expect(forget).toBeLessThan(Number(add))
})

test('sends no requests in a build without the service', async () => {
  service.hasAttribution.mockReturnValue(false)
  const adjust = new AdjustService()
  await adjust.initialize()
  await adjust.setGlobalPartnerParams({ em: 'anna@example.com' })
  expect([requests, service.startAttribution.mock.calls, service.addPartnerParameter.mock.calls]).toEqual([
    [],
    [],
    [],
  ])
})

test('starts and sends events even if the main service is down', async () => {
  responses = {}
  service.readAdvertisingIds.mockRejectedValueOnce(new Error('no ids'))
  const adjust = new AdjustService()
  await adjust.initialize()
  await adjust.trackEvent('user_registered')
  await adjust.initialize()
  await pass()
  expect(reports()).toEqual([
    'AdjustSetPartnerParamsError',
    'AdjustService-FailedToGetAdvertiserData',
    'AdjustServicerSaveUserDeviceError',
  ])
  expect(tracked('adjust-event-tracked')).toHaveLength(1)
})

const choose = (socialMedia: OneTrustConsentStatus) => store.dispatch(updatePreferences({ socialMedia }))

test('shares data about the viewer only while they consent', async () => {
  const adjust = new AdjustService()
  const other = { setTrackingEnabled() {} }
  registerTrackingServices({ adjust, branch: other, iterable: other })
  store.dispatch(clearStore())
  store.dispatch(setOneTrustEnabled(true))
  signIn('anna', ' Anna@Example.com ')
  const { preferences } = store.getState().oneTrust
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
  void adjust.initialize()
  void adjust.trackEvent('view_content')
  await pass()
  expect(service.startAttribution).not.toHaveBeenCalled()

  const refusal = { ...preferences, socialMedia: DENIED }
  store.dispatch(markAsInitialized({ preferences: refusal, shouldShowBanner: false }))
  await pass()
  // Without consent, the app clears partner parameters, because a previous launch may have set them.
  expect(service.forgetPartnerParameters).toHaveBeenCalled()
  expect(service.startAttribution.mock.calls[0]?.[0].userId).toBeUndefined()
  expect(service.setMeasurementConsent.mock.calls[0]).toEqual([false])
  const [off] = service.setMeasurementConsent.mock.invocationCallOrder
  const [start] = service.startAttribution.mock.invocationCallOrder
  expect(off).toBeLessThan(Number(start))
  await adjust.setGlobalPartnerParams({ em: 'anna@example.com' })
  await adjust.trackEvent('user_registered')
  expect(service.readAdvertisingIds).not.toHaveBeenCalled()
  expect(service.addPartnerParameter).not.toHaveBeenCalled()
  expect(service.trackAttributionEvent).not.toHaveBeenCalled()
  expect(paths()).toEqual(['save-device-device'])

  choose(GIVEN)
  await pass()
  expect(service.setMeasurementConsent).toHaveBeenLastCalledWith(true)
  expect(Object.fromEntries(service.addPartnerParameter.mock.calls)).toMatchObject({
    external_id: 'anna',
    em: emailHash,
    ip: '1.2.3.4',
    fb_clid: expect.any(String),
  })
  await adjust.trackEvent('view_content')
  expect(service.trackAttributionEvent).toHaveBeenCalledTimes(1)
  expect(store.getState().persistedLocalData.adData.adId).toBe('ad')

  jest.clearAllMocks()
  choose(DENIED)
  await pass()
  expect(service.setMeasurementConsent).toHaveBeenLastCalledWith(false)
  expect(service.forgetPartnerParameters).toHaveBeenCalled()
  expect(store.getState().persistedLocalData.adData).toMatchObject({ adId: '', platformAdId: 'unknown' })
})

/** Launches the app without the viewer's choice, and without a banner. Returns the consent preferences. */
function launchWithoutChoice() {
  store.dispatch(clearStore())
  store.dispatch(setOneTrustEnabled(true))
  signIn('anna')
  const { preferences } = store.getState().oneTrust
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
  void new AdjustService().initialize()
  return preferences
}

test('starts without the viewer id if their choice is still missing after 20 s', async () => {
  launchWithoutChoice()
  await pass(19_000)
  expect(service.startAttribution).not.toHaveBeenCalled()
  await pass(1000)
  expect(service.startAttribution).toHaveBeenCalledWith(expect.objectContaining({ userId: undefined }))
})

test('does not start while the viewer sees a banner that has opened late', async () => {
  const preferences = launchWithoutChoice()
  await pass(5000)
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
  await pass(60_000)
  expect(service.startAttribution).not.toHaveBeenCalled()
  allowEverything()
  await pass()
  expect(service.startAttribution.mock.calls[0]?.[0].userId).toBe('anna')
})

test('waits for consent before it reads the advertising ids for the next viewer', async () => {
  const adjust = new AdjustService()
  await adjust.initialize()
  store.dispatch(clearStore())
  signIn('ben')
  await adjust.initialize()
  await pass()
  allowEverything()
  await pass()
  expect(store.getState().persistedLocalData.adData.adId).toBe('ad')
  const devices = requests.filter(({ path }) => path === 'save-device-device')
  expect(devices.map(({ body }) => body)).toEqual(Array(2).fill(expect.objectContaining({ adId: 'ad' })))
})

test('does not save advertising ids that arrive after a refusal', async () => {
  let respond = (_ids: AdvertisingIds) => {}
  service.readAdvertisingIds.mockReturnValueOnce(new Promise((resolve) => (respond = resolve)))
  store.dispatch(setOneTrustEnabled(true))
  void new AdjustService().initialize()
  await pass()
  choose(DENIED)
  respond({ adId: 'ad', googleAdId: 'google' })
  await pass()
  expect(store.getState().persistedLocalData.adData).toMatchObject({ adId: '', platformAdId: 'unknown' })
  expect(JSON.stringify(requests)).not.toContain('google')
})

test('tries again after a failed start', async () => {
  service.startAttribution.mockImplementationOnce(() => {
    throw new Error('no service')
  })
  const adjust = new AdjustService()
  await adjust.initialize()
  await adjust.initialize()
  expect(service.startAttribution).toHaveBeenCalledTimes(2)
  expect(reports()).toEqual(['AdjustService-FailedToStart'])
})

test('does not track events without a token as sent', async () => {
  service.trackAttributionEvent.mockReturnValue(false)
  const adjust = new AdjustService()
  await adjust.initialize()
  await adjust.trackEvent('user_registered')
  expect(tracked('adjust-event-tracked')).toEqual([])
})

test.each([
  [0, 'NotDetermined', undefined],
  [2, 'Denied', true],
])(
  'after the tracking status %d (%s), remembers that the viewer has decided: %s',
  async (status, response, isAnswered) => {
    localStorage.remove('didRequestATT')
    service.requestTrackingAuthorization.mockResolvedValue(status)
    const adjust = new AdjustService()
    await adjust.initialize()
    await adjust.requestAppTrackingAuthorization()
    expect(tracked('att_status-response')).toEqual([expect.objectContaining({ response, adId: 'ad' })])
    expect(localStorage.get('didRequestATT')).toBe(isAnswered)
  },
)

const deferred = { screenName: '/playlist', params: { seriesId: '7', source: 'adjust-deferred-deeplink' } }

test.each([
  { who: 'is in onboarding', didComplete: false, isWatched: false, destination: deferred, isAdded: false },
  {
    who: 'has finished onboarding',
    didComplete: true,
    isWatched: false,
    destination: undefined,
    isAdded: true,
  },
  {
    who: 'has started the series',
    didComplete: true,
    isWatched: true,
    destination: deferred,
    isAdded: false,
  },
])('follows a link from before the installation for a viewer who $who', async (viewer) => {
  if (viewer.didComplete) store.dispatch(setOnboardingFinished())
  if (viewer.isWatched) watchMoonbound()
  await new AdjustService().initialize()
  requests.length = 0
  service.startAttribution.mock.calls[0]?.[0].onDeferredDeeplink('morvelatv://playlist?seriesId=7')
  expect(store.getState().session.deeplinkNavigation).toEqual(viewer.destination)
  await pass()
  expect(paths().includes('7')).toBe(viewer.isAdded)
})

test.each([
  {
    network: 'Applovin',
    campaign: 'DeepLink [moonbound]',
    isWatched: false,
    slug: 'moonbound',
    isAdded: true,
  },
  {
    network: 'Applovin',
    campaign: 'DeepLink [moonbound]',
    isWatched: true,
    slug: 'moonbound',
    isAdded: false,
  },
  { network: 'Applovin', campaign: '[moonbound]', isWatched: false, slug: undefined, isAdded: false },
  {
    network: 'applovin',
    campaign: 'deeplink [moonbound]',
    isWatched: false,
    slug: undefined,
    isAdded: false,
  },
])(
  'stores the series of the campaign $campaign by $network, if it was watched: $isWatched',
  async (campaign) => {
    const { network, isWatched, slug, isAdded } = campaign
    localStorage.remove('adjustAttributionSeriesSlug')
    store.dispatch({ type: 'seriesProgress/clear' })
    responses.metadata = { id: 7, title: 'Moonbound', coverUrl: '', slug: 'moonbound' }
    if (isWatched) watchMoonbound()
    await new AdjustService().initialize()
    service.startAttribution.mock.calls[0]?.[0].onAttribution({ network, campaign: campaign.campaign })
    await pass(400)
    expect(tracked('adjust-attribution-received')).toHaveLength(1)
    expect(localStorage.get('adjustAttributionSeriesSlug')).toBe(slug)
    // The details of series 7 are only requested if the series is added to "Continue Watching".
    expect(paths().includes('7')).toBe(isAdded)
  },
)
