import type { Platform } from './interfaces/reactModules'
import type { Phone } from './startPhone'

/** The way of a viewer who has just installed the app. A feature adds the steps that use what is native in it. */
export async function walk(phone: Phone, platform: Platform) {
  if (platform === 'ios') {
    phone.unlock()
    await phone.read('Get Started')
    await phone.see('Accept All')
    // A screen that takes the place of the card, which comes back after it.
    phone.openLink('morvelatv://sign-in')
    await phone.read('Continue with Google')
    await phone.tap('Dismiss')
    await phone.tap('Customize')
  } else {
    await phone.tap('Accept All')
  }
  await phone.tap('Get Started')
  await phone.see('Fake Dating')
  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv')
  await phone.see('Get Started', 0)
  await phone.tap('Fake Dating')
  await phone.watch('boyfriend_by_contract_qnv/trailer')
  await phone.swipe()
  await phone.watch('boyfriend_by_contract_qnv/episode-01')

  // Nothing lies beneath the first player.
  if (platform === 'android') phone.goBack()
  else await phone.tap('Dismiss')

  await phone.hold('Logo', 2500)
  await phone.type('Code', 'open sesame')
  await phone.tap('Submit')
  await phone.tap('Developer & QA')
  await phone.type('Countdown Seconds Override', '1')
  await phone.tap('Override time')
  await phone.tap('Trigger')
  await phone.tap('Close')
  await phone.tap('Copy user ID')
  await phone.tap('Dismiss')

  await phone.tap('More')
  await phone.tap('Daily Puzzle')
  await phone.seeView('WebView')
  phone.endPages()
  await phone.seeView('WebView')
  await phone.tap('Dismiss')
  await phone.tap('Notifications')
  await phone.tap('Push Notifications')
  phone.receivePush('morvelatv://more/language')
  await phone.pass(500)
  phone.leave()
  await phone.pass(500)
  phone.comeBack()
  await phone.pass(500)
  await phone.tapNotification()
  await phone.tap('Deutsch')

  await phone.tap('For You')
  await phone.watch('signed_by_the_billionaire_qnv/trailer')
  phone.turnLine('stuck')
  for (let page = 1; page <= 9; page++) {
    await phone.swipe()
    await phone.pass(200)
  }
  phone.turnLine('good')
  await phone.watch('mrs_hale_for_thirty_days_qnv/trailer')
  await phone.tap('Search')
  await phone.pass(1000)
  phone.pressHeadphones()
  await phone.pass(300)
  if (phone.getSounding().length > 0) throw new Error('Headphones have started a clip that nobody sees')

  await phone.tap('Home')
  await phone.tap('Boyfriend by Contract')
  await phone.watch('boyfriend_by_contract_qnv/episode-01')

  phone.openLink('https://links.crm.example/a/click')
  await phone.see('Rewards')
  await phone.tap('Pause')
  await phone.tap('Episodes')
  await phone.missLabel('Episodes')
  await phone.tap('Dismiss')
  await phone.tap('Back')
  await phone.tap('Bride of the Winter King')
  // The sheet: home has buttons of the same name.
  await phone.read('Each hundredth winter')
  if (platform === 'android') {
    // The second time everything is there but the clip, which the sheet gets ready.
    await phone.pass(1000)
    phone.goBack()
    await phone.pass(1000)
    phone.turnLine('stuck')
    await phone.tap('Bride of the Winter King')
    await phone.read('Each hundredth winter')
    await phone.tap('Play')
    await phone.pass(1000)
    phone.loseHeadphones()
    phone.turnLine('good')
    await phone.pass(5000)
    if (phone.getSounding().length > 0) throw new Error('A clip plays aloud that was loading with headphones')
    await phone.tap('player-toggle')
  } else await phone.tap('Play')
  await phone.watch('bride_of_the_winter_king_qnv/trailer')
  await phone.tap('Pause')
  await phone.tap('Movie mode')
  if (platform === 'ios') await phone.seeView('VideoAirPlayButton')
  await phone.tap('Back')
  await phone.tap('Search')

  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv')
  await phone.watch('moonbound_qnv/trailer')

  await phone.tellLinkService()
  phone.openLink('https://www.morvelatv.example/?slug=the_wrong_groom_qnv&episodeNumber=3')
  await phone.watch('the_wrong_groom_qnv/episode-03')
  await phone.swipe()
  for (const episode of ['episode-04', 'episode-05']) {
    await phone.read('2:59')
    await phone.hold('Hold for Dev Override', 600)
    await phone.watch(`the_wrong_groom_qnv/${episode}`)
    await phone.see('Skip the Wait', 0)
    if (episode === 'episode-05') phone.turnLine('stuck')
    await phone.swipe()
  }
  await phone.read('Skip the Wait')
  if (platform === 'ios') {
    // The countdown begins behind a viewer who has left, when the system shows none.
    phone.leave()
    phone.turnLine('good')
    await phone.seeActivity('refused')
    phone.comeBack()
  } else phone.turnLine('good')
  await phone.tap('Notify me')
  if (platform === 'ios') await phone.seeActivity('Episode 6')
}
