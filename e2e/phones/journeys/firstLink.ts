import { createMemory, type PhoneMemory } from '../phone/memory'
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
    await phone.waitForClip('the_heiress_on_floor_nine_qnv/trailer')
    await phone.wait(5000)
    if (memory.isLinkTrackingOff !== true) throw new Error('The link service tracks a viewer who has refused')
    phone.stop()
  }
}
