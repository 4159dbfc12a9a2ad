/*
 * Runs simulated viewers from the command line, either with random steps from a seed or with a
 * given list of steps. For each seed, `roam` lets a session ask `chooseStep` for one step after
 * another. If that ends in a fault, `shorten` repeats the run with fewer steps, and the result is
 * printed as JSON that `main` accepts as an argument. All runs share one session and its service,
 * so they must follow one another.
 */
import type { Platform } from '../phone/nativeInterfaces/reactModules'
import { createSession, listPossibleActions, type Options, type Session, type Step } from './session'
import type { Viewer } from './viewer'

const usage = `Simulates viewers who use the app at random. If the app breaks a rule of e2e/phones/roam/rules.ts, prints the
fewest steps that still cause this.

  npm run phones -- roam android|ios [SEED] [VIEWERS]   simulates 20 viewers, beginning with seed 1
  npm run phones -- roam android|ios 'STEPS'            repeats printed steps, and shows what happens

A step is ["action", number from 0 to 1 for its choices, pause in ms]: see e2e/phones/roam/actions.ts.
--no-pip      turns picture-in-picture off, as it is for half of the viewers
--no-shorten  prints all steps of a viewer, which is faster`

const STEPS_PER_VIEWER = 40
/**
 * Counts the runs for all sizes together.
 */
const MAX_ATTEMPTS_TO_SHORTEN = 40
/**
 * Repeated values are chosen more often. From 1000 ms, `takeStep` also checks the rules for a
 * settled app.
 */
const pausesMs = [0, 0, 30, 100, 300, 600, 1000, 1000, 2500, 5000, 12_000, 30_000, 61_000, 130_000]

/** Returns a generator of random numbers from 0 to 1. A seed always leads to the same numbers (mulberry32). */
function createRandom(seed: number) {
  let state = Math.imul(seed, 2654435761)
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    // `>>> 0` makes the number unsigned, so the result can be 0 but never reaches 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
}

function chooseStep(viewer: Viewer, platform: Platform, random: () => number): Step {
  // A name appears as often as its weight, so `rest` is in the list six times.
  const names = listPossibleActions(viewer, platform).flatMap(([name, { weight }]) =>
    Array<string>(weight).fill(name),
  )
  const pick = <Item>(items: Item[]) => items[Math.floor(random() * items.length)]
  // Each step draws three numbers in this order. Changing that would give every seed other steps.
  // The choice is rounded before it is used, so a printed step repeats exactly.
  return [pick(names) ?? 'rest', Math.round(random() * 1000) / 1000, pick(pausesMs) ?? 0]
}

/** Removes clip names and numbers from a message, so that the same fault is recognised in another run. */
const withoutDetails = (fault = '') => fault.replace(/[\w-]+\/[\w-]+|\d+/g, '#').slice(0, 60)

/** Removes steps that aren't needed to cause the fault. First tries to remove half of the steps, then smaller parts. */
async function shorten(session: Session, steps: Step[], fault: string, options: Options) {
  let shortest = steps
  let attempts = 0
  // For 40 steps, the sizes are 20, 10, 5, 3, 2 and 1.
  for (let size = Math.ceil(steps.length / 2); size >= 1; size = size === 1 ? 0 : Math.ceil(size / 2)) {
    for (let start = 0; start < shortest.length && attempts < MAX_ATTEMPTS_TO_SHORTEN; attempts++) {
      const fewer = [...shortest.slice(0, start), ...shortest.slice(start + size)]
      const result = await session.run((_, index) => fewer[index], options)
      // After a success, `start` stays, because the following steps have moved to that place.
      if (withoutDetails(result.fault) === withoutDetails(fault)) shortest = fewer
      else start += size
    }
  }
  return shortest
}

async function roam(session: Session, platform: Platform, seed: number, isShortened: boolean) {
  const random = createRandom(seed)
  // Drawn from the seed too, and kept while the steps are shortened.
  const options = { hasPictureInPicture: random() < 0.5 }
  const name = `${platform} ${seed}${options.hasPictureInPicture ? '' : ' --no-pip'}`
  const { steps, fault } = await session.run(
    (viewer, index) => (index < STEPS_PER_VIEWER ? chooseStep(viewer, platform, random) : undefined),
    options,
  )
  if (!fault) return console.log(`✓ ${name}`)
  console.log(`✗ ${name}: ${fault.slice(0, 500)}`)
  console.log(`  ${JSON.stringify(isShortened ? await shorten(session, steps, fault, options) : steps)}`)
}

async function main() {
  const args = process.argv.slice(2).filter((arg) => !arg.startsWith('--'))
  const hasOption = (name: string) => process.argv.includes(name)
  const [platform, first = '1', count = '20'] = args
  if (platform !== 'android' && platform !== 'ios') return console.log(usage)

  const session = await createSession(platform)
  if (first.trim().startsWith('[')) {
    const steps: Step[] = JSON.parse(first)
    await session.run((_, index) => steps[index], {
      hasPictureInPicture: !hasOption('--no-pip'),
      isVerbose: true,
    })
  } else {
    for (let seed = Number(first); seed < Number(first) + Number(count); seed++)
      await roam(session, platform, seed, !hasOption('--no-shorten'))
  }
  await session.close()
  process.exit(0)
}

main()
