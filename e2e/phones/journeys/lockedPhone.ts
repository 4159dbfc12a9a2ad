import { expectSilence } from './expectSilence'
import type { Journey } from './journey'

/** A viewer locks the phone shortly before a clip ends. The app must not play the next clip until they return. */
export const lockedPhone: Journey = async ({ launch }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('https://www.morvelatv.example/?slug=the_wrong_groom_qnv&episodeNumber=3')
  await phone.waitForClip('the_wrong_groom_qnv/episode-03')
  await phone.wait(59_200)
  phone.lock()
  await expectSilence(phone, 'on a phone that was locked shortly before the end of an episode')
  // The next episode must not open on a locked phone, because that can cost coins.
  if (phone.getTexts().includes('Skip the Wait'))
    throw new Error('The next episode opens while the phone is locked')
  phone.returnToApp()
  await phone.waitForText('Skip the Wait')

  phone.openLink('morvelatv://recommendation?seriesId=6&countdown=5000')
  await phone.waitForText('Her brother lost two million')
  phone.lock()
  await expectSilence(phone, 'on a phone that was locked while a recommendation was open')
  phone.returnToApp()
  await expectSilence(phone, 'before the countdown of the recommendation has finished', 4000)
  await phone.waitForClip('collateral_heart_qnv/trailer')

  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv&episodeNumber=2')
  await phone.waitForClip('moonbound_qnv/episode-02')
  phone.lock()
  await expectSilence(phone, 'on a locked phone')
  phone.returnToApp()
  await phone.waitForClip('moonbound_qnv/episode-02')
}
