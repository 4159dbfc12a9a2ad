// Runs journeys one after another on one platform: `tsx e2e/phones/runJourneys.ts android [NAME…]`
import { startLocalService } from '../helpers/localService'
import { chooseJourneys } from './journeys'
import type { Journey } from './journeys/journey'
import { readApp } from './phone/app'
import { createUsedMemory } from './phone/memory'
import type { Platform } from './phone/nativeInterfaces/reactModules'
import { type App, type Launch, type Phone, startPhone } from './phone/startPhone'

/** Flags that turn on all features that need native code. */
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
    for (const phone of phones) {
      await phone.wait(1000)
      if (phone.failures.size > 0) throw new Error([...phone.failures].join('\n'))
    }
    const errors = (await service.log()).events.filter(({ name }) => name.endsWith('Error'))
    if (errors.length > 0) throw new Error(`Reported errors: ${errors.map(({ name }) => name).join(', ')}`)
  } finally {
    for (const phone of phones) phone.stop()
  }
}

async function main() {
  const [, , platform, ...names] = process.argv
  const chosen = chooseJourneys(names)
  const service = await startLocalService()
  const app = readApp(platform as Platform, service)
  const failed: string[] = []
  for (const [name, journey] of chosen) {
    const start = performance.now()
    const result = await run(journey, app, service).then(
      () => '',
      (error: Error) => `\n${error.message}\n`,
    )
    if (result) failed.push(name)
    console.log(
      `${result ? '✗' : '✓'} ${name} (${((performance.now() - start) / 1000).toFixed(1)} s)${result}`,
    )
  }
  console.log(`  ${chosen.length - failed.length} passed`)
  await service.close()
  process.exit(failed.length > 0 ? 1 : 0)
}

main()
