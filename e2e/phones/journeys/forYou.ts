import type { Journey } from './journey'

/** A viewer scrolls through the feed faster than its clips load, and leaves it. */
export const forYou: Journey = async ({ launch }) => {
  const phone = launch()
  await phone.tap('For You')
  await phone.waitForClip('signed_by_the_billionaire_qnv/trailer')
  phone.setConnection('stalled')
  for (let page = 1; page <= 9; page++) {
    await phone.swipe()
    await phone.wait(200)
  }
  phone.setConnection('good')
  await phone.waitForClip('mrs_hale_for_thirty_days_qnv/trailer')

  await phone.tap('Search')
  await phone.wait(1000)
  phone.pressHeadphoneButton()
  await phone.wait(300)
  if (phone.getPlayingClips().length > 0)
    throw new Error('The headphone button has started a clip that is not visible')
}
