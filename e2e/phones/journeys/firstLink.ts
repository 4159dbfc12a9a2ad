import { createMemory, createUsedMemory, type PhoneMemory } from '../phone/memory'
import type { Journey } from './journey'

const linkServiceData = {
  '+clicked_branch_link': true,
  '+click_timestamp': 1_798_700_000,
  '~id': '1',
  seriesId: 9,
}

const firstLinks: PhoneMemory['firstLink'][] = [
  { fromLinkService: linkServiceData },
  { fromAttribution: 'morvelatv://playlist?seriesId=9' },
]

const series = 'the_heiress_on_floor_nine_qnv/trailer'

function expectNoTracking({ isLinkTrackingOff }: PhoneMemory) {
  if (!isLinkTrackingOff) throw new Error('The link service tracks a viewer who has refused')
}

/** A viewer installs the app through a link, and refuses consent at the second launch. The link must still open. */
export const firstLink: Journey = async ({ launch }) => {
  for (const link of firstLinks) {
    const memory: PhoneMemory = { ...createMemory(), willRefuseConsent: true, firstLink: link }
    const firstLaunch = launch({ memory })
    await firstLaunch.waitForCount('Accept All', 1)
    await firstLaunch.wait(60_000)
    firstLaunch.stop()

    const phone = launch({ memory })
    await phone.tap('Customize')
    await phone.waitForClip(series)
    await phone.wait(5000)
    expectNoTracking(memory)
    phone.stop()
  }
}

/** The link service is blocked. It must still receive a refusal immediately, at the first launch and later. */
export const blockedLinkService: Journey = async ({ launch }) => {
  const blocked = { willRefuseConsent: true, isLinkServiceBlocked: true }
  const newPhone = launch({ memory: { ...createMemory(), ...blocked } })
  await newPhone.tap('Customize')
  await newPhone.wait(5000)
  expectNoTracking(newPhone.memory)
  newPhone.stop()

  const phone = launch({ memory: { ...createUsedMemory(), ...blocked } })
  await phone.tap('More')
  await phone.tap('Legal')
  await phone.wait(5000)
  await phone.tap('Your Privacy Matters')
  await phone.wait(5000)
  expectNoTracking(phone.memory)
}
