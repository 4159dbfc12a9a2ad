/** @jest-environment node */
import { createFlags } from '../otherServices/flags'
import { findCountdownEnd, findWaitTimer, type WaitTimer } from './countdown'
import type { TimezoneOffset } from './timezones'

const morning = { type: 'unlocking_at_7am' } as const
const twice = { type: 'unlocking_at_7am_and_7pm' } as const
const berlin = () => -60
const newYork = () => 300
/** Clocks go back by an hour in the next night. */
const clockChange = (time: Date) => (time < new Date('2026-12-02T01:00:00Z') ? -120 : -60)

const ends: [string, string, WaitTimer, TimezoneOffset, string][] = [
  ['the given number of minutes', '12:00', { waitTimeInMinutes: 45 }, berlin, '2026-12-01T12:45:00.000Z'],
  ['three hours by default', '12:00', {}, berlin, '2026-12-01T15:00:00.000Z'],
  ['7 a.m. on the next day', '12:00', morning, berlin, '2026-12-02T06:00:00.000Z'],
  ['7 a.m. on the same day', '05:30', morning, berlin, '2026-12-01T06:00:00.000Z'],
  ['7 a.m. on the next day if it is 7 a.m. now', '06:00', morning, berlin, '2026-12-02T06:00:00.000Z'],
  ['7 p.m. on the same day', '12:00', twice, berlin, '2026-12-01T18:00:00.000Z'],
  ['7 a.m. west of Greenwich', '11:00', twice, newYork, '2026-12-01T12:00:00.000Z'],
  ['7 p.m. west of Greenwich', '12:30', twice, newYork, '2026-12-02T00:00:00.000Z'],
  ['7 a.m. after a clock change', '12:00', morning, clockChange, '2026-12-02T06:00:00.000Z'],
]
it.each(ends)('ends after %s', (_name, time, timer, timezone, end) => {
  expect(findCountdownEnd(new Date(`2026-12-01T${time}:00Z`), timer, timezone).toISOString()).toBe(end)
})

it('uses the variant that a tester has chosen or, by default, the one of the flag service', () => {
  const flags = createFlags()
  flags.set('testWaitTimerMetadata', { variant: 'short', payload: { waitTimeInMinutes: 7 } })
  expect(findWaitTimer(flags)).toEqual({ waitTimeInMinutes: 7 })
  expect(findWaitTimer(flags, 'unlocking_at_7am').type).toBe('unlocking_at_7am')
  expect(findWaitTimer(flags, 'disabled')).toEqual({})
})
