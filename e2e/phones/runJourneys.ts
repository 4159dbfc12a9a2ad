// Runs journeys one after another on one system: `tsx e2e/phones/runJourneys.ts android [NAME…]`
import { startLocalService } from '../localService'
import { journeys } from './journeys'
import type { Journey } from './journeys/journey'
import { readApp } from './phone/app'
import { createUsedMemory } from './phone/memory'
import type { Platform } from './phone/nativeInterfaces/reactModules'
import { type App, type Launch, type Phone, startPhone } from './phone/startPhone'

const [, , platform, ...names] = process.argv

/** Turns on everything that the app can use on a phone. */
const flags = {
  featureOneTrust: {},
  featureAirPlay: {},
  testPictureInPicture: { variant: 'enable_pip', payload: { enablePiP: true } },
  testDailyPuzzle: { variant: 'with_puzzle' },
  testCountdownWidget: { variant: 'live_activities_countdown_widget' },
  testWaitTimerMetadata: {
    variant: 'one_by_one',
    payload: { numberOfEpisodesToUnlockAfterWaitTime: 1, waitTimeInMinutes: 180 },
  },
}

async function run(journey: Journey, app: App, service: Awaited<ReturnType<typeof startLocalService>>) {
  await service.reset()
  await service.setFlags(flags)
  const phones: Phone[] = []
  function launch(how?: Launch) {
    const phone = startPhone(app, { memory: createUsedMemory(), ...how })
    phones.push(phone)
    return phone
  }
  try {
    await journey({ platform: app.platform, service, launch })
    // Errors can follow the last step.
    for (const phone of phones) await phone.waitUntil('the end', () => true)
    const errors = (await service.log()).events.filter(({ name }) => name.endsWith('Error'))
    if (errors.length > 0) throw new Error(`Reported errors: ${errors.map(({ name }) => name).join(', ')}`)
  } finally {
    for (const phone of phones) phone.stop()
  }
}

async function main() {
  const service = await startLocalService()
  const app = readApp(platform as Platform, service)
  let hasFailed = false
  for (const [name, journey] of Object.entries(journeys)) {
    if (names.length > 0 && !names.includes(name)) continue
    const start = performance.now()
    const error: Error | undefined = await run(journey, app, service).then(
      () => undefined,
      (reason) => reason,
    )
    const seconds = ((performance.now() - start) / 1000).toFixed(1)
    console.log(`${error ? '✗' : '✓'} ${name} (${seconds} s)${error ? `\n${error.message}` : ''}`)
    hasFailed ||= error !== undefined
  }
  await service.close()
  process.exit(hasFailed ? 1 : 0)
}

main()
