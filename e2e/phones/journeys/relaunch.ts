import { createUsedMemory } from '../phone/memory'
import type { Launch, Phone } from '../phone/startPhone'
import type { Journey } from './journey'

const link = 'morvelatv://playlist?slug=moonbound_qnv&episodeNumber=2'

/** The system has ended the app, and the viewer opens it again: by a link, a push, or from the recent apps. */
export const relaunch: Journey = async ({ launch, platform }) => {
  const memory = createUsedMemory()
  async function use(how: Launch, steps: (phone: Phone) => Promise<void>) {
    const phone = launch({ ...how, memory })
    await steps(phone)
    phone.leaveApp()
    await phone.wait(1000)
    phone.stop()
  }

  await use({}, async (phone) => {
    await phone.waitForText('For You')
    await phone.wait(5000)
  })
  for (const isPush of [false, true]) {
    const name = isPush ? 'push' : 'link'
    await use({ opening: { link, isPush }, isBusy: platform === 'ios' }, async (phone) => {
      await phone.waitForText('For You')
      await phone.waitUntil('the choice on tracking', phone.hasTrackingChoice)
      await phone.wait(3000)
      await phone.waitForClip('moonbound_qnv/episode-02')
      await phone.wait(6000)
      if (phone.hasStartedClip()) throw new Error(`The ${name} that launched the app is opened twice`)
      // From now on the link service responds to each launch with an error, as for a viewer who refuses tracking.
      memory.isLinkTrackingOff = true
    })
    if (platform === 'ios') continue
    await use({}, async (phone) => {
      await phone.waitForText('For You')
      await phone.wait(5000)
      if (phone.getPlayingClips().length > 0) throw new Error(`The old ${name} is opened again`)
    })
  }

  // The link arrives while the app is still starting.
  await use({}, async (phone) => {
    phone.openLink('morvelatv://more/language')
    await phone.waitForText('Deutsch')
  })

  if (platform === 'android') {
    await use({}, async (phone) => {
      await phone.waitForText('For You')
      for (const _ of ['a link', 'the same link again']) {
        phone.openLinkInNewWindow('morvelatv://more/language')
        await phone.waitForText('Deutsch')
        phone.pressBack()
        await phone.wait(1000)
      }
    })
    return
  }
  await use({ isLaunchedInBackground: true }, async (phone) => {
    const countVisits = () => phone.exchanges.filter(({ url }) => url.endsWith('/visits')).length
    await phone.waitForText('For You')
    await phone.wait(10_000)
    if (countVisits() > 0) throw new Error('A silent push counts as a visit')
    phone.returnToApp()
    await phone.waitUntil('a visit', () => countVisits() > 0)
    await phone.wait(10_000)
    if (countVisits() > 1) throw new Error('A visit counts twice')
  })
  // The viewer changes the app's language in the iOS settings. iOS then terminates the app.
  await use({ language: 'de' }, (phone) => phone.waitForText('Startseite'))
}
