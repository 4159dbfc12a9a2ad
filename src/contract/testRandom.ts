/** Returns a random number generator for tests. It produces the same numbers, from 0 to 1, in each run. */
export function createRandom(seed: number) {
  let state = seed
  return () => {
    state = (state * 16_807) % 2_147_483_647
    return state / 2_147_483_647
  }
}
