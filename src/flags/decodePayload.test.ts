import { type FlagName, qnvFlags, qnvUnleashBootstrapData } from '@/contract/flagDefinitions'
import { decodePayload } from './decodePayload'

const missing = Symbol('no payload')

it.each<[FlagName, unknown, unknown]>([
  // Without a payload, the expected result is null, or undefined if the flag's schema requires a payload.
  ['testUpdatePopup', missing, null],
  ['testNotifyMeOnCountdown', missing, null],
  ['testAutoUnlockUnchecked', missing, undefined],
  ['testWaitTimer', missing, undefined],
  ['testForYouPage', missing, null],
  ['testForYouPage', 'anything', 'anything'],
  ['testWaitTimer', {}, { showCountdown: false }],
  ['testAutoUnlockUnchecked', { autoUnlockUnchecked: true, unknown: 1 }, { autoUnlockUnchecked: true }],
  ['testDailyPuzzle', { url: 'https://puzzle.example/today' }, { url: 'https://puzzle.example/today' }],
  ['testDailyPuzzle', { url: 'today' }, undefined],
  ['testDailyPuzzle', { url: 'intent://pay.example' }, undefined],
  [
    'featureUpdatesUserCalls',
    { headline: { en: 'Hi', 'pt-BR': 'Oi' } },
    { headline: { en: 'Hi', 'pt-BR': 'Oi' } },
  ],
  ['featureUpdatesUserCalls', { headline: { da: 'Hej' } }, undefined],
])('decodes the payload of %s from %j to %j', (name, payload, expected) => {
  const sent = payload === missing ? undefined : { type: 'json', value: JSON.stringify(payload) }
  const decoded = decodePayload(qnvFlags[name], sent)
  expect(decoded.isValid ? decoded.payload : undefined).toEqual(expected)
})

it.each<[FlagName, string, string, boolean]>([
  ['testForYouPage', 'string', '{"a"', true],
  ['testForYouPage', 'json', '{"a"', false],
  ['testNotifyMeOnCountdown', 'string', '{}', false],
])('accepts for %s a payload of type %s with the text %s: %s', (name, type, value, isValid) => {
  expect(decodePayload(qnvFlags[name], { type, value }).isValid).toBe(isValid)
})

it('disables every flag in the bootstrap', () => {
  expect(qnvUnleashBootstrapData).not.toHaveLength(0)
  expect(qnvUnleashBootstrapData.filter(({ enabled, variant }) => enabled || variant.enabled)).toEqual([])
})
