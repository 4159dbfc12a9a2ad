import { expectSilence } from './expectSilence'
import type { Journey } from './journey'

/** A phone call or disconnected headphones pause the clip. It stays paused until the viewer taps "Play". */
export const interruptions: Journey = async ({ launch, platform }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv&episodeNumber=3')
  await phone.waitForClip('moonbound_qnv/episode-03')

  async function interruptInControlCenter() {
    phone.openControlCenter()
    await phone.wait(2000)
    phone.interruptAudio()
    await phone.wait(200)
    phone.closeControlCenter()
  }
  async function interruptWhileLoading() {
    phone.setConnection('stalled')
    await phone.wait(2000)
    phone.interruptAudio()
    phone.setConnection('good')
  }
  for (const interrupt of [
    phone.disconnectHeadphones,
    phone.interruptAudio,
    interruptInControlCenter,
    interruptWhileLoading,
  ]) {
    await interrupt()
    await expectSilence(phone, 'after an interruption')
    // The controls must be visible after an interruption, so that the viewer can resume the clip.
    await phone.tap('player-toggle')
    await phone.waitForClip('moonbound_qnv/episode-03')
  }

  if (platform === 'ios') return
  // The viewer takes an earbud out, then puts it in again and presses its button.
  phone.disconnectHeadphones()
  await phone.wait(1000)
  phone.pressHeadphoneButton()
  await phone.waitForClip('moonbound_qnv/episode-03')
  await phone.wait(1000)
  phone.lock()
  await phone.wait(2000)
  phone.returnToApp()
  await phone.waitForClip('moonbound_qnv/episode-03')
}
