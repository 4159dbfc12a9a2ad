import { expectSilence } from './expectSilence'
import type { Journey } from './journey'

/** A viewer leaves the app while an episode plays, which continues in a small window. */
export const pictureInPicture: Journey = async ({ launch }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv&episodeNumber=2')
  await phone.waitForClip('moonbound_qnv/episode-02')
  await phone.wait(1000)

  phone.leaveApp()
  await phone.wait(5000)
  if (phone.getPlayingClips().length === 0) throw new Error('The clip stops in picture-in-picture')
  await phone.wait(60_000)
  phone.closePictureInPicture()
  await expectSilence(phone, 'after picture-in-picture was closed')
  phone.returnToApp()
  await phone.waitForClip('moonbound_qnv/episode-03')

  phone.leaveApp()
  await phone.wait(70_000)
  phone.replayInPictureInPicture()
  await phone.waitForClip('moonbound_qnv/episode-03')
  await phone.wait(5000)
  phone.returnToApp()
  await phone.wait(5000)
  if (!phone.getPlayingClips()[0]?.includes('moonbound_qnv/episode-03'))
    throw new Error('An episode that was replayed in picture-in-picture does not continue in the app')

  phone.leaveApp()
  await phone.wait(2000)
  phone.turnScreenOff()
  await expectSilence(phone, 'in picture-in-picture while the screen is off')
  phone.returnToApp()
  await expectSilence(phone, 'again although the viewer has turned the screen off')
  await phone.tap('player-toggle')
  await phone.waitForClip('moonbound_qnv/episode-03')
}
