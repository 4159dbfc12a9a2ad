import { startLocalService } from '../../helpers/localService'
import { readApp } from '../phone/app'
import { createUsedMemory } from '../phone/memory'
import type { Platform } from '../phone/nativeInterfaces/reactModules'
import { type Launch, startPhone } from '../phone/startPhone'
import { actions } from './actions'
import { checkBalance } from './coinRules'
import { check, checkAfterRest, checkReportedProgress } from './rules'
import { Fault, Viewer } from './viewer'

export type Step = [action: string, choice: number, pauseMs: number]

export interface Options {
  /** Whether clips continue in picture-in-picture when the viewer leaves the app. */
  hasPictureInPicture: boolean
  isVerbose?: boolean
}

export function listPossibleActions(viewer: Viewer, platform: Platform) {
  const entries = Object.entries(actions).filter(([, action]) => (action.platform ?? platform) === platform)
  return entries.filter(([, { isPossible }]) => isPossible?.(viewer) ?? viewer.isInApp())
}

async function takeStep(viewer: Viewer, platform: Platform, [name, choice, pauseMs]: Step) {
  const [, action] = listPossibleActions(viewer, platform).find(([possible]) => possible === name) ?? []
  // The action may be impossible if `main.ts` has left out an earlier step to find a shorter list.
  if (!action) return
  viewer.log(`${(viewer.phone.now() / 1000).toFixed(1)} s: ${name} ${choice}, then ${pauseMs} ms`)
  await action.run(viewer, choice)
  await viewer.phone.wait(pauseMs)
  for (const alert of [...viewer.phone.alerts]) {
    if (viewer.hasBeenConnectedFor(20_000) && /went wrong/.test(alert.title))
      throw new Fault(`an alert says "${alert.title}" although the connection is good`)
    if (viewer.isInApp()) alert.press(0)
  }
  check(viewer, pauseMs >= 1000)
  viewer.log(viewer.describe())
}

/** Checks that the app still works after all steps, and that the service has the latest progress and balance. */
async function finish(viewer: Viewer, platform: Platform) {
  if (viewer.connection !== 'good') viewer.setConnection('good')
  await takeStep(viewer, platform, ['returnToApp', 0, 0])
  await takeStep(viewer, platform, ['rest', 0, 0])
  await takeStep(viewer, platform, ['lock', 0, 0])
  // The app repeats failed progress reports, at most 30 s apart.
  if (viewer.left && viewer.hasBeenConnectedFor(45_000)) await checkReportedProgress(viewer, viewer.left)
  await checkAfterRest(viewer)
  await checkBalance(viewer)
}

/** Starts a service for several runs. */
export async function createSession(platform: Platform) {
  const service = await startLocalService()
  const app = readApp(platform, service)
  const launch = (how?: Launch) => startPhone(app, { memory: createUsedMemory(), ...how })

  /** Lets a new viewer use the app, until `chooseStep` returns no further step. */
  async function run(
    chooseStep: (viewer: Viewer, index: number) => Step | undefined,
    { hasPictureInPicture, isVerbose = false }: Options,
  ) {
    await service.reset()
    const pictureInPicture = { variant: 'enable_pip', payload: { enablePiP: true } }
    await service.setFlags({ testPictureInPicture: hasPictureInPicture ? pictureInPicture : null })
    const viewer = new Viewer(launch(), launch, service, isVerbose)
    const steps: Step[] = []
    let fault: string | undefined
    try {
      await viewer.phone.waitForText('Home')
      for (let step = chooseStep(viewer, 0); step; step = chooseStep(viewer, steps.length)) {
        steps.push(step)
        await takeStep(viewer, platform, step)
      }
      await finish(viewer, platform)
    } catch (error) {
      if (!(error instanceof Fault)) throw error
      fault = error.message
      viewer.log(`✗ ${fault}\n${viewer.describe()}`)
    } finally {
      viewer.phone.stop()
    }
    return { steps, fault }
  }
  return { run, close: service.close }
}

export type Session = Awaited<ReturnType<typeof createSession>>
