import type { Journey } from './journey'

/** A tester opens the developer menu, and uses it to skip a countdown. */
export const developerMenu: Journey = async ({ launch }) => {
  const phone = launch()
  await phone.waitForText('For You')
  await phone.longPress('Logo', 2500)
  await phone.type('Code', 'open sesame')
  await phone.tap('Submit')
  await phone.tap('Developer & QA')
  await phone.type('Countdown Seconds Override', '1')
  await phone.tap('Override time')
  await phone.tap('Trigger')
  await phone.tap('Close')
  await phone.tap('Copy user ID')
  await phone.tap('Dismiss')

  phone.openLink('https://www.morvelatv.example/?slug=the_wrong_groom_qnv&episodeNumber=3')
  await phone.waitForClip('the_wrong_groom_qnv/episode-03')
  await phone.swipe()
  for (const episode of ['episode-04', 'episode-05']) {
    await phone.waitForText('2:59')
    await phone.longPress('Hold for Dev Override', 600)
    await phone.waitForClip(`the_wrong_groom_qnv/${episode}`)
    await phone.waitForCount('Skip the Wait', 0)
    await phone.swipe()
  }
}
