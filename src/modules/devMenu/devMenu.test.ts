import { store } from '@/state/store'
import { getChance } from './branches/getChance'
import { clearOverriddenTime, now, overrideTimeTo, updateOverriddenTimeDeltaMS } from './clock/developerClock'
import { listFlags } from './flags/flagLists'
import { toClock } from './home/toClock'
import { describeFailure } from './parts/showFailure'

const HOUR = 3_600_000

it('keeps the difference between the developer clock and the device’s, also after a restart', () => {
  jest.useFakeTimers({ now: 1_000_000 * HOUR })
  const getDelta = () => now().getTime() - Date.now()
  overrideTimeTo(new Date(Date.now() - HOUR))
  jest.advanceTimersByTime(5 * HOUR)
  expect(getDelta()).toBe(-HOUR)
  const { overriddenTimeDeltaMS } = store.getState().persistedLocalData
  clearOverriddenTime()
  expect(getDelta()).toBe(0)
  updateOverriddenTimeDeltaMS(overriddenTimeDeltaMS)
  expect(getDelta()).toBe(-HOUR)
  jest.useRealTimers()
})

it.each([
  [[0, 0, 7], '12:00:07'],
  [[13, 5, 9], '01:05:09'],
])('formats %j with a 12-hour clock', ([hours, minutes, seconds], text) => {
  expect(toClock(new Date(2026, 0, 1, hours, minutes, seconds).getTime())).toBe(text)
})

it('prefers the distribution for the language to the general one', () => {
  const branchDistributions = [
    { uid: 'all', languages: [], distributionList: [{ branchId: 1, chance: 100 }] },
    { uid: 'de', languages: ['de' as const], distributionList: [{ branchId: 2, chance: 30 }] },
  ]
  const chances = (language: 'de' | 'en') =>
    [1, 2].map((id) => getChance({ branchDistributions }, id, language))
  expect(chances('de')).toEqual([0, 30])
  expect(chances('en')).toEqual([100, 0])
  expect(getChance({}, 1, 'en')).toBe(0)
})

it('lists the flags that this release uses, with favorite tests first', () => {
  const names = ['testWaitTimer', 'featureAirPlay', 'testUnknown', 'testEmailFunnel', 'testFlagA']
  const list = (filter: string) => listFlags({ names, favorites: ['testWaitTimer'], filter })
  expect(list('')).toEqual({
    abTests: ['testWaitTimer', 'testEmailFunnel', 'testFlagA'],
    features: ['featureAirPlay'],
  })
  expect(list('TESTF')).toEqual({ abTests: ['testFlagA'], features: [] })
})

it('omits the request and the response from a failure', () => {
  const failure = Object.assign(new Error('refused'), { request: { headers: { 'dev-password': 'secret' } } })
  expect(describeFailure(failure)).toEqual({ name: 'Error', message: 'refused', status: undefined })
  expect(describeFailure({ status: 403, body: 'Forbidden' })).toEqual({ status: 403 })
  expect(describeFailure(undefined)).toEqual({})
})
