import type { Journey } from './journey'

/** A viewer resumes a series from the home screen, then starts another one from its summary sheet. */
export const series: Journey = async ({ launch, platform }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('https://www.morvelatv.example/?slug=boyfriend_by_contract_qnv&episodeNumber=1')
  await phone.waitForClip('boyfriend_by_contract_qnv/episode-01')
  await phone.tap('Pause')
  await phone.tap('player-back')
  await phone.tap('Boyfriend by Contract')
  await phone.waitForClip('boyfriend_by_contract_qnv/episode-01')

  // The CRM can't resolve this link, so the app must ignore it. Otherwise a second "Rewards" tab would appear.
  phone.openLink('https://links.crm.example/a/click')
  await phone.waitForCount('Rewards', 1)
  await phone.tap('Pause')
  await phone.tap('Episodes')
  await phone.waitUntil('a screen reader that skips the player', () => !phone.isAccessible('Episodes'))
  await phone.tap('Dismiss')
  await phone.tap('Back')

  await phone.tap('Bride of the Winter King')
  // Wait for the summary sheet, because the home screen has a "Play" button as well.
  await phone.waitForText('Each hundredth winter')
  if (platform === 'android') {
    // Open the sheet a second time without a working connection. Its texts are cached, but its clip has to wait.
    await phone.wait(1000)
    phone.pressBack()
    await phone.wait(1000)
    phone.setConnection('stalled')
    await phone.tap('Bride of the Winter King')
    await phone.waitForText('Each hundredth winter')
    await phone.tap('Play')
    await phone.wait(1000)
    phone.disconnectHeadphones()
    phone.setConnection('good')
    await phone.wait(5000)
    if (phone.getPlayingClips().length > 0)
      throw new Error('A clip starts on the loudspeaker after the headphones were disconnected')
    await phone.tap('player-toggle')
  } else await phone.tap('Play')
  await phone.waitForClip('bride_of_the_winter_king_qnv/trailer')
  await phone.tap('Pause')
  await phone.tap('Movie mode')
  if (platform === 'ios') await phone.waitForView('VideoAirPlayButton')
  await phone.tap('Back')
  await phone.tap('Search')

  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv')
  await phone.waitForClip('moonbound_qnv/trailer')
}
