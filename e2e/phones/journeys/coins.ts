import { strictEqual } from 'node:assert'
import type { Journey } from './journey'

/** A viewer pays for an episode, and the app unlocks the next one as well. Returning to the episode costs nothing. */
export const coins: Journey = async ({ launch, service }) => {
  const phone = launch()
  await phone.waitForText('For You')
  const open = (series: string, episode: string) =>
    phone.openLink(`https://www.morvelatv.example/?slug=${series}_qnv&episodeNumber=${episode}`)

  open('the_wrong_groom', '3')
  await phone.waitForClip('the_wrong_groom_qnv/episode-03')
  const userId = phone.exchanges.findLast(({ headers }) => headers['user-id'])?.headers['user-id'] ?? ''
  await service.grant(userId, { coins: 1000 })
  await phone.wait(60_000)
  await phone.tap('Skip the Wait')
  await phone.waitForClip('the_wrong_groom_qnv/episode-04')
  open('vows_for_my_enemy', '1')
  await phone.waitForClip('vows_for_my_enemy_qnv/episode-01')
  open('the_wrong_groom', '4')
  await phone.waitForClip('the_wrong_groom_qnv/episode-04')
  await phone.wait(5000)
  const [clip] = phone.getPlayingClips()
  if (!clip?.includes('the_wrong_groom_qnv/episode-04')) throw new Error(`${clip} plays instead`)

  const unlocks = await service.requestsTo('v5.series.episode.unlock')
  const paid = unlocks.filter(({ body, status }) => status === 200 && !body?.isCountdownUnlocked)
  strictEqual(paid.length, 2)
}
