import { deepStrictEqual } from 'node:assert'
import { createMemory } from '../phone/memory'
import type { Journey, Setting } from './journey'

/** A viewer installs the app, answers its questions, and watches a first series. */
export const firstRun: Journey = async ({ launch, platform, service }) => {
  const phone = launch({ memory: createMemory(), isLocked: platform === 'ios' })
  if (platform === 'ios') {
    phone.unlock()
    await phone.waitForText('Get Started')
    await phone.waitForCount('Accept All', 1)
    // The consent card closes when a modal screen opens, and opens again after it.
    phone.openLink('morvelatv://sign-in')
    await phone.waitForText('Continue with Google')
    await phone.tap('Dismiss')
    await phone.tap('Customize')
  } else {
    await phone.tap('Accept All')
  }
  await phone.tap('Get Started')
  await phone.waitForCount('Fake Dating', 1)
  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv')
  await phone.waitForCount('Get Started', 0)
  await phone.tap('Fake Dating')
  await phone.waitForClip('boyfriend_by_contract_qnv/trailer')
  await phone.swipe()
  await phone.waitForClip('boyfriend_by_contract_qnv/episode-01')

  // No screen is below the player, so closing it must open the home screen instead of leaving the app.
  if (platform === 'android') phone.pressBack()
  else await phone.tap('Dismiss')
  await phone.waitForText('For You')
  await phone.wait(5000)
  await checkServices({ platform, service })
}

/** Checks that the app has reported the installation and the device, because this viewer has allowed everything. */
async function checkServices({ platform, service }: Pick<Setting, 'platform' | 'service'>) {
  const { requests, events } = await service.log()
  const devices = requests.filter(({ body }) => body?.deviceModel)
  const models = devices.map(({ headers, body }) => `${headers['device-model']} ${body?.deviceModel}`)
  deepStrictEqual(
    {
      installs: requests.filter(({ body }) => body?.eventName === 'firstInstall').length,
      answersAboutTracking: events.filter(({ name }) => name === 'att_status-response').length,
      models: new Set(models),
      systems: new Set(devices.map(({ body }) => body?.osName)),
    },
    {
      installs: 1,
      answersAboutTracking: platform === 'ios' ? 1 : 0,
      models: new Set(['%E5%B0%8F%E7%B1%B3%E5%B9%B3%E6%9D%BF 小米平板']),
      systems: new Set([platform === 'ios' ? 'iOS' : 'Android']),
    },
  )
}
