import type { Journey } from './journey'

/** A viewer returns to an episode: first to the position where they left it, later to its start. */
export const resume: Journey = async ({ launch }) => {
  const phone = launch()
  await phone.waitForText('For You')
  const open = (series: string, episode = '') =>
    phone.openLink(`https://www.morvelatv.example/?slug=${series}_qnv&episodeNumber=${episode}`)

  open('moonbound', '1')
  await phone.waitForClip('moonbound_qnv/episode-01')
  await phone.slide('seek-slider', 0.7)
  await phone.waitForText(/^0:4[12]/)
  await phone.slide('seek-slider', 0.7, 0.5)
  await phone.waitForText(/^0:3[01]/)
  open('vows_for_my_enemy', '1')
  await phone.waitForClip('vows_for_my_enemy_qnv/episode-01')
  open('moonbound')
  await phone.waitForClip('moonbound_qnv/episode-01')
  await phone.tap('Pause')
  await phone.waitForText(/^0:3/)

  for (const direction of [1, 1, 1, -1, -1, -1] as const) {
    await phone.swipe(direction)
    await phone.wait(1000)
  }
  await phone.waitForClip('moonbound_qnv/episode-01')
  await phone.tap('Pause')
  await phone.waitForText(/^0:0/)

  // The slider of a clip that hasn't loaded yet has no effect.
  phone.setConnection('stalled')
  for (let page = 2; page <= 4; page++) await phone.swipe()
  await phone.slide('seek-slider', 0.2, 0.7)
  await phone.wait(500)
  phone.setConnection('good')
  await phone.waitForClip('moonbound_qnv/episode-04')
}
