import { createHash as mockHash } from 'node:crypto'
import { waitFor } from '@testing-library/react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import type { SeriesProgress } from '@/contract/records/progress'
import * as platform from '@/platform/attribution'
import type { Attribution } from '@/platform/attribution.types'
import { expectFirstScreen } from '@/platform/firstScreen'
import {
  markAsInitialized,
  OneTrustConsentStatus,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { AdjustService } from './adjustService'
import { getSlugFromAttribution } from './campaign'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/platform/attribution')
jest.mock('@/platform/digest', () => ({
  digest: async (text: string, algorithm: string) => mockHash(algorithm).update(text).digest('hex'),
}))

const anna = { userId: 'anna', userEmail: ' Anna@Example.com ' }
/** Of "anna@example.com". */
const annasDigest = 'f7d54c22dda5b1780276601cd005909b70543fc4a6ba72d735b4cb9bbb611f01'
const service = jest.mocked(platform)

/** Answers by the end of the path; a route without one is cut off. */
let answers: Record<string, object | undefined>
const requests: { path: string; body?: unknown }[] = []

beforeEach(() => {
  jest.clearAllMocks()
  requests.length = 0
  answers = {
    geolocation: { geo: { ip: '1.2.3.4', countryCode: 'US', city: 'New York' } },
    'facebook-ids': { fbIds: { fbclid: 'click', fbpid: null } },
    'save-device-device': {},
  }
  window.fetch = jest.fn(async (url: string, { body }: RequestInit) => {
    const path = new URL(url).pathname.split('/').at(-1) ?? ''
    requests.push({ path, body: body && JSON.parse(String(body)) })
    if (!answers[path]) throw new Error(`nothing from ${path}`)
    return Response.json(answers[path])
  }) as unknown as typeof fetch
  service.hasAttribution.mockReturnValue(true)
  service.readAdvertisingIds.mockResolvedValue({ adId: 'ad', googleAdId: 'google' })
  expectFirstScreen()
})

const pass = (ms = 20) => new Promise((resolve) => setTimeout(resolve, ms))
const paths = () => requests.map(({ path }) => path)
const tracked = (name: string) =>
  jest.mocked(trackInfo).mock.calls.flatMap(([event, payload]) => (event === name ? [payload] : []))
const reports = () => jest.mocked(sendErrorToSentry).mock.calls.map(([{ name }]) => name)

test.each<[string, Attribution, string | undefined]>([
  ['the creative comes first', { creative: 'a [one] b', adgroup: '[two]', campaign: '[three]' }, 'one'],
  ['empty brackets name nothing', { creative: '[]', adgroup: 'x[two]', campaign: '[three]' }, 'two'],
  ['brackets may be encoded', { creative: null, campaign: 'DeepLink %5Bthree%5D' }, 'three'],
  ['plain brackets win over encoded ones', { campaign: '%5Bencoded%5D [plain]' }, 'plain'],
  ['lower-case codes are no brackets', { campaign: '%5bthree%5d' }, undefined],
  ['half a pair is none', { creative: ']one[', campaign: 'three' }, undefined],
])('in the names of a campaign %s', (_, attribution, slug) => {
  expect(getSlugFromAttribution(attribution)).toBe(slug)
})

test('the service starts once, knowing the viewer, and sends what has waited', async () => {
  const adjust = new AdjustService()
  void adjust.trackEvent('view_content')
  await Promise.all([adjust.initialize(anna), adjust.initialize({ ...anna, userId: 'ben' })])
  await pass()
  expect(service.startAttribution).toHaveBeenCalledTimes(1)
  expect(service.startAttribution.mock.calls[0]?.[0].userId).toBe('anna')
  expect(tracked('adjust-event-tracked')).toEqual([{ event: 'view_content', token: expect.any(String) }])
  expect(service.trackAttributionEvent).toHaveBeenCalledTimes(1)
  const params = Object.fromEntries(service.addPartnerParameter.mock.calls)
  expect(params).toEqual({
    external_id: 'anna',
    em: annasDigest,
    country: expect.stringMatching(/^[0-9a-f]{64}$/),
    ct: '350c754ba4d38897693aa077ef43072a859d23f613443133fecbbd90a3512ca5',
    ip: '1.2.3.4',
    fb_clid: expect.stringMatching(/^fb\.1\.\d+\.click$/),
  })

  await adjust.initialize({ ...anna, userId: 'ben' })
  await pass()
  expect(service.startAttribution).toHaveBeenCalledTimes(1)
  const devices = requests.filter(({ path }) => path === 'save-device-device')
  expect(devices).toHaveLength(2)
  expect(devices[1]?.body).toMatchObject({ adId: 'ad', platformAdId: 'google', googleAdId: 'google' })
  expect(store.getState().persistedLocalData.adData.adId).toBe('ad')
})

test('without the service nothing is asked or sent', async () => {
  service.hasAttribution.mockReturnValue(false)
  const adjust = new AdjustService()
  await adjust.initialize(anna)
  await adjust.setGlobalPartnerParams({ em: 'anna@example.com' })
  expect([requests, service.startAttribution.mock.calls, service.addPartnerParameter.mock.calls]).toEqual([
    [],
    [],
    [],
  ])
})

test('a main service that is down keeps the attribution service from nothing', async () => {
  answers = {}
  service.readAdvertisingIds.mockRejectedValueOnce(new Error('no ids'))
  const adjust = new AdjustService()
  await adjust.initialize(anna)
  await adjust.trackEvent('user_registered')
  await adjust.getAdvertiserData({ saveAfterExtraction: true })
  await pass()
  expect(reports()).toEqual([
    'AdjustSetPartnerParamsError',
    'AdjustService-FailedToGetAdvertiserData',
    'AdjustServicerSaveUserDeviceError',
  ])
  expect(tracked('adjust-event-tracked')).toHaveLength(1)
})

test('the service measures only what the viewer consents to', async () => {
  const { GIVEN, DENIED } = OneTrustConsentStatus
  const preferences = { ...store.getState().oneTrust.preferences, socialMedia: DENIED }
  store.dispatch(setOneTrustEnabled(true))
  await new AdjustService().initialize(anna)
  expect(service.setMeasurementConsent.mock.calls).toEqual([])
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
  expect(service.setMeasurementConsent).toHaveBeenLastCalledWith(false)
  store.dispatch(updatePreferences({ socialMedia: GIVEN }))
  expect(service.setMeasurementConsent).toHaveBeenLastCalledWith(true)
  store.dispatch(setOneTrustEnabled(false))
})

test.each([
  { network: 'Applovin', campaign: 'DeepLink [moonbound]', isWatched: false, kept: 'moonbound', asked: true },
  { network: 'Applovin', campaign: 'DeepLink [moonbound]', isWatched: true, kept: 'moonbound', asked: false },
  { network: 'Applovin', campaign: '[moonbound]', isWatched: false, kept: undefined, asked: false },
  { network: 'applovin', campaign: 'deeplink [moonbound]', isWatched: false, kept: undefined, asked: false },
])('a campaign of $network named $campaign, watched: $isWatched', async (campaign) => {
  const { network, isWatched, kept, asked } = campaign
  localStorage.remove('adjustAttributionSeriesSlug')
  store.dispatch({ type: 'seriesProgress/clear' })
  answers.metadata = { id: 7, title: 'Moonbound', coverUrl: '', slug: 'moonbound' }
  if (isWatched) {
    const newProgress = { currentEpisodeId: 75 } as SeriesProgress
    store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: 'moonbound', newProgress }))
  }
  await new AdjustService().initialize(anna)
  service.startAttribution.mock.calls[0]?.[0].onAttribution({ network, campaign: campaign.campaign })
  await pass(400)
  expect(tracked('adjust-attribution-received')).toHaveLength(1)
  expect(localStorage.get('adjustAttributionSeriesSlug')).toBe(kept)
  // The details of the series, with which it is put among those the viewer watches.
  await waitFor(() => expect(paths().includes('7')).toBe(asked))
})
