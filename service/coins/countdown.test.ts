/** @jest-environment node */
import { createFlags } from '../flags'
import { findCountdownEnd, findWaitTimer, type WaitTimer } from './countdown'

const morning = { type: 'unlocking_at_7am' } as const
const twice = { type: 'unlocking_at_7am_and_7pm' } as const
const berlin = -60
const newYork = 300

const ends: [string, string, WaitTimer, number, string][] = [
  ['a given wait', '12:00', { waitTimeInMinutes: 45 }, berlin, '2026-12-01T12:45:00.000Z'],
  ['three hours without any rule', '12:00', {}, berlin, '2026-12-01T15:00:00.000Z'],
  ['the next morning', '12:00', morning, berlin, '2026-12-02T06:00:00.000Z'],
  ['this morning', '05:30', morning, berlin, '2026-12-01T06:00:00.000Z'],
  ['tomorrow when it is seven now', '06:00', morning, berlin, '2026-12-02T06:00:00.000Z'],
  ['this evening', '12:00', twice, berlin, '2026-12-01T18:00:00.000Z'],
  ['the morning west of Greenwich', '11:00', twice, newYork, '2026-12-01T12:00:00.000Z'],
  ['the evening there', '12:30', twice, newYork, '2026-12-02T00:00:00.000Z'],
]
it.each(ends)('waits for %s', (_name, time, timer, offset, end) => {
  expect(findCountdownEnd(new Date(`2026-12-01T${time}:00Z`), timer, offset).toISOString()).toBe(end)
})

it('follows the flag service, or the variant that a tester has chosen', () => {
  const flags = createFlags()
  flags.set('testWaitTimerMetadata', { variant: 'short', payload: { waitTimeInMinutes: 7 } })
  expect(findWaitTimer(flags)).toEqual({ waitTimeInMinutes: 7 })
  expect(findWaitTimer(flags, 'unlocking_at_7am').type).toBe('unlocking_at_7am')
  expect(findWaitTimer(flags, 'disabled')).toEqual({})
})
