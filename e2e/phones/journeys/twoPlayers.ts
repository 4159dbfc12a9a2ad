import type { Phone } from '../phone/startPhone'
import type { Journey } from './journey'

/** Opens the home screen on top of the player, with a message of the CRM. */
async function openHome(phone: Phone) {
  phone.sendCrmMessage('<a class="action-btn" href="morvelatv://">Home</a>')
  phone.leaveApp()
  await phone.wait(1000)
  phone.returnToApp()
  await phone.waitForView('WebView')
  phone.postFromWebViews(JSON.stringify({ type: 'action-btn-clicked', url: 'morvelatv://' }))
  await phone.wait(1000)
}

/** A viewer continues a series in a second player, on top of the first one, and then goes back to the first one. */
export const twoPlayers: Journey = async ({ launch, platform }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv&episodeNumber=1')
  await phone.waitForClip('moonbound_qnv/episode-01')

  await openHome(phone)
  await phone.tap('Moonbound')
  await phone.waitForClip('moonbound_qnv/episode-01')
  for (const episode of ['02', '03']) {
    await phone.swipe()
    await phone.waitForClip(`moonbound_qnv/episode-${episode}`)
  }
  // A third player must not keep the phone busy: its time would stand still, and this journey would never end.
  await openHome(phone)
  await phone.tap('Moonbound')
  await phone.waitForClip('moonbound_qnv/episode-03')
  await phone.wait(1000)
  await phone.tap('player-back')
  await phone.waitForText('Continue Watching')
  // Only Android can go back from the home screen.
  if (platform === 'ios') return
  for (let screens = 0; screens < 3; screens++) {
    phone.pressBack()
    await phone.wait(1000)
  }
  await phone.tap('player-toggle')
  await phone.waitForClip('moonbound_qnv/episode-03')
}
