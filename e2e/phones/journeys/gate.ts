import type { Journey } from './journey'

/** A viewer reaches a locked episode, and waits for it instead of paying. */
export const gate: Journey = async ({ launch, platform }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('https://www.morvelatv.example/?slug=the_wrong_groom_qnv&episodeNumber=3')
  await phone.waitForClip('the_wrong_groom_qnv/episode-03')
  phone.setConnection('stalled')
  await phone.swipe()
  await phone.waitForText('Skip the Wait')
  if (platform === 'ios') {
    // The countdown starts while the app is in the background. iOS then refuses to show it on the lock screen.
    phone.leaveApp()
    phone.setConnection('good')
    await phone.waitForLiveActivity('refused')
    phone.returnToApp()
  } else phone.setConnection('good')
  await phone.tap('Notify me')
  if (platform === 'ios') await phone.waitForLiveActivity('Episode 4')
}
