import type { Journey } from './journey'

/** A viewer continues a series in a second player, on top of the first one, and then goes back to the first one. */
export const twoPlayers: Journey = async ({ launch, platform }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv&episodeNumber=1')
  await phone.waitForClip('moonbound_qnv/episode-01')

  phone.sendCrmMessage('<a class="action-btn" href="morvelatv://">Home</a>')
  phone.leaveApp()
  await phone.wait(1000)
  phone.returnToApp()
  await phone.waitForView('WebView')
  phone.postFromWebViews(JSON.stringify({ type: 'action-btn-clicked', url: 'morvelatv://' }))
  await phone.wait(1000)

  await phone.tap('Moonbound')
  await phone.waitForClip('moonbound_qnv/episode-01')
  for (const episode of ['02', '03']) {
    await phone.swipe()
    await phone.waitForClip(`moonbound_qnv/episode-${episode}`)
  }
  await phone.tap('player-back')
  await phone.waitForText('Continue Watching')
  // Only Android can go back from the home screen.
  if (platform === 'ios') return
  phone.pressBack()
  await phone.wait(1000)
  await phone.tap('player-toggle')
  await phone.waitForClip('moonbound_qnv/episode-03')
}
