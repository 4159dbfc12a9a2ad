// Starts the phones' bundles without a phone, and uses them as a viewer would. It fails on
// - a crash, or a rejection that nobody handles;
// - a `console.error`;
// - a native call that doesn't exist on that system, or has the wrong number of arguments;
// - a released object in use;
// - text outside of `Text`;
// - a face that Android's app lacks, or a bold weight of one, which Android would replace by its own;
// - a request to anybody but the service;
// - a step that doesn't come;
// - a link or push that is followed twice;
// - whatever the phones' engine can't compile;
// - a permission that the app doesn't need, or a second receiver of pushes;
// - what a store, or the system's own bars and dialogs, would miss in the projects;
// - services that hear too little of a viewer who has allowed everything.
import { execFile } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { type ExpoConfig, getConfig } from 'expo/config'
import { type LocalService, startLocalService } from '../localService'
import type { Platform } from './interfaces/reactModules'
import { interrupt } from './interruptions'
import { checkManifests } from './manifests'
import { play } from './playing'
import { checkProjects } from './projects'
import { reopen } from './reopenings'
import { checkServices } from './services'
import { type Start, startPhone } from './startPhone'
import { receive } from './visitors'
import { walk } from './walk'

const root = join(__dirname, '../..')
const compilers: Record<string, string> = { darwin: 'osx-bin', linux: 'linux64-bin', win32: 'win64-bin' }
const compiler = join(
  root,
  'node_modules/hermes-compiler/hermesc',
  compilers[process.platform] ?? '',
  'hermesc',
)

async function useBundle(platform: Platform, bundle: string, config: ExpoConfig, service: LocalService) {
  const open = (how: Start) => startPhone(platform, bundle, config, how)
  const phone = open({ isLocked: platform === 'ios' })
  try {
    await walk(phone, platform)
    await interrupt(phone)
    await play(phone, platform, service)
    await receive(phone, platform)
  } finally {
    phone.stop()
  }
  await reopen((how) => open({ ...how, memory: phone.memory }), platform)
}

async function report(name: string, work: Promise<unknown>) {
  const started = performance.now()
  const error = await work.then(
    () => undefined,
    (reason: Error) => reason,
  )
  const seconds = ((performance.now() - started) / 1000).toFixed(1)
  console.log(`${error ? '✗' : '✓'} ${name} (${seconds} s)${error ? `\n${error.message}` : ''}`)
  return !error
}

async function main() {
  const service = await startLocalService()
  // Everything that the app may use is on.
  await service.setFlags({
    featureOneTrust: {},
    featureAirPlay: {},
    testPictureInPicture: { variant: 'enable_pip', payload: { enablePiP: true } },
    testDailyPuzzle: { variant: 'with_puzzle' },
    testCountdownWidget: { variant: 'live_activities_countdown_widget' },
    testWaitTimerMetadata: {
      variant: 'one_by_one',
      payload: { numberOfEpisodesToUnlockAfterWaitTime: 1, waitTimeInMinutes: 180 },
    },
  })
  const { exp } = getConfig(root)
  const sentryDsn = `${service.url.replace('//', '//key@')}/1`
  const adjust = { ...exp.extra?.adjust, appToken: 'phone' }
  const iterable = { ...exp.extra?.iterable, apiKey: { staging: 'phone' } }
  const keys = { sentryDsn, adjust, iterable, branchKey: 'phone' }
  const extra = { ...exp.extra, localService: service.url, ...keys }
  const config = { ...exp, extra }
  const results = await Promise.all([
    report('manifests', checkManifests()),
    report('projects', checkProjects()),
    ...(['android', 'ios'] as const).flatMap((platform) => {
      const folder = join(root, 'node_modules/.cache/phones/_expo/static/js', platform)
      const bundle = join(folder, readdirSync(folder).find((name) => name.endsWith('.js')) ?? '')
      const compiled = join(folder, 'compiled')
      return [
        report(
          `${platform}: compiled`,
          promisify(execFile)(compiler, ['-w', '-O0', '-emit-binary', '-out', compiled, bundle]),
        ),
        report(`${platform}: used`, useBundle(platform, bundle, config, service)),
      ]
    }),
  ])
  if (results.every(Boolean)) results.push(await report('services', checkServices(service)))
  await service.close()
  process.exit(results.every(Boolean) ? 0 : 1)
}

main()
