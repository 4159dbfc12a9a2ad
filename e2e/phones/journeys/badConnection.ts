import { expectSilence } from './expectSilence'
import type { Journey } from './journey'

/** The connection fails while a viewer watches. Clips continue when it works again, unless the viewer has left. */
export const badConnection: Journey = async ({ launch }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv')
  await phone.waitForClip('moonbound_qnv/trailer')

  phone.setConnection('stalled')
  await phone.wait(1000)
  phone.leaveApp()
  phone.setConnection('good')
  await expectSilence(phone, 'after the app was left while the clip was buffering')
  phone.returnToApp()
  await phone.waitForClip('moonbound_qnv/trailer')

  phone.setConnection('stalled')
  await phone.swipe()
  await phone.swipe()
  phone.leaveApp()
  phone.setConnection('good')
  await expectSilence(phone, 'after the app was left while the clip was loading')
  phone.returnToApp()
  await phone.waitForClip('moonbound_qnv/episode-02')

  await phone.wait(20_000)
  phone.setConnection('offline')
  await phone.waitForText('Something went wrong')
  for (let second = 0; second < 60; second++) {
    await phone.wait(1000)
    if (!phone.getTexts().includes('Something went wrong'))
      throw new Error('The error disappears while the phone is offline')
  }
  phone.setConnection('good')
  await phone.waitForClip('moonbound_qnv/episode-02')
  await phone.waitForText(/^0:[2-5]/)

  // When the app returns, iOS reloads the failed clip, in addition to the app's own retries.
  phone.setConnection('offline')
  await phone.waitForText('Something went wrong')
  phone.leaveApp()
  await phone.wait(1000)
  phone.returnToApp()
  phone.setConnection('good')
  await phone.waitForClip('moonbound_qnv/episode-02')
  await phone.waitForText(/^0:[2-5]/)

  phone.setConnection('offline')
  phone.openLink('morvelatv://playlist?slug=vows_for_my_enemy_qnv')
  await phone.waitForText('Something went wrong')
  phone.setConnection('good')
  await phone.waitForClip('vows_for_my_enemy_qnv')
}
