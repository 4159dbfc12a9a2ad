import { decideGate } from './decideGate'

const locked = {
  isShown: false,
  isLocked: true,
  isUnlockRunning: false,
  isAutoUnlockOn: true,
  wasTried: false,
  cost: 40,
  coinsBalance: 40,
}

it.each([
  ['unlocks by itself when the viewer has chosen so and the coins cover it', {}, 'unlock'],
  ['asks when the coins alone are too few', { coinsBalance: 39 }, 'show'],
  ['asks those who have not chosen', { isAutoUnlockOn: false }, 'show'],
  ['asks when it has failed to unlock by itself', { wasTried: true }, 'show'],
  ['waits for an unlock that runs', { isUnlockRunning: true }, 'stay'],
  ['stays open from one locked episode to the next', { isShown: true }, 'stay'],
  ['gives way to an open episode', { isShown: true, isLocked: false }, 'hide'],
  ['stays away from open episodes', { isLocked: false }, 'stay'],
])('%s', (_, change, step) => {
  expect(decideGate({ ...locked, ...change })).toBe(step)
})
