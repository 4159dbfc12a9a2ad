import { everythingAllowed, OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import { applyConsentResult, type ConsentResult } from './applyConsentResult'

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus

const choose = (functional?: boolean, isBannerDue = false): ConsentResult => ({
  choices: { necessary: true, performance: true, functional, targeting: true, socialMedia: true },
  isBannerDue,
})

it.each<[string, ConsentResult, ...OneTrustConsentStatus[]]>([
  // The last columns show what becomes of a stored permission, refusal and missing decision.
  ['the service is not needed', 'not needed', GIVEN, DENIED, GIVEN],
  ['the service has failed', 'failed', GIVEN, DENIED, GIVEN],
  ['the service has not responded yet', 'late', GIVEN, DENIED, NOT_YET_GATHERED],
  ['the viewer has allowed the category', choose(true), GIVEN, GIVEN, GIVEN],
  ['the viewer has refused the category', choose(false), DENIED, DENIED, DENIED],
  ['the viewer has skipped the category', choose(), NOT_YET_GATHERED, DENIED, NOT_YET_GATHERED],
  ['the banner is due', choose(false, true), NOT_YET_GATHERED, DENIED, NOT_YET_GATHERED],
  ['the banner is due, but the category is on', choose(true, true), GIVEN, DENIED, GIVEN],
])('updates the stored choices if %s', (_, result, ...expected) => {
  const results = [GIVEN, DENIED, NOT_YET_GATHERED].map((functional) =>
    applyConsentResult({ ...everythingAllowed, functional }, result),
  )
  expect(results.map(({ preferences }) => preferences.functional)).toEqual(expected)
  expect(results.map(({ isServiceEnabled }) => isServiceEnabled)).toEqual(
    expected.map((status) => typeof result === 'object' || (result !== 'not needed' && status !== GIVEN)),
  )
})
