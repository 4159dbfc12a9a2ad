import { strictEqual } from 'node:assert'
import type { LocalService } from '../localService'
import type { Platform } from './interfaces/reactModules'
import type { Phone } from './startPhone'

const systems = { android: 'Android', ios: 'iOS' }

/** What a viewer does with clips, and with coins in their purse. Nothing plays, and nothing is paid, that they didn't ask for. */
export async function play(phone: Phone, platform: Platform, service: LocalService) {
  const { requests } = await service.log()
  const { userId = '' } = requests.findLast(({ body }) => body?.osName === systems[platform]) ?? {}
  const countPurchases = async () => {
    const unlocks = await service.requestsTo('v5.series.episode.unlock')
    const paid = unlocks.filter(({ body, status }) => status === 200 && !body?.isCountdownUnlocked)
    return paid.filter((one) => one.userId === userId).length
  }
  const open = (series: string, episode = '') =>
    phone.openLink(`https://www.morvelatv.example/?slug=${series}_qnv&episodeNumber=${episode}`)

  // A resumed episode starts where it was left; who comes back to it later sees it from its start.
  open('moonbound', '1')
  await phone.watch('moonbound_qnv/episode-01')
  await phone.slide('seek-slider', 0.7)
  await phone.read(/^0:4[12]/)
  await phone.slide('seek-slider', 0.7, 0.5)
  await phone.read(/^0:3[01]/)
  open('vows_for_my_enemy', '1')
  await phone.watch('vows_for_my_enemy_qnv/episode-01')
  open('moonbound')
  await phone.watch('moonbound_qnv/episode-01')
  await phone.tap('Pause')
  await phone.read(/^0:3/)
  for (const way of [1, 1, 1, -1, -1, -1] as const) {
    await phone.swipe(way)
    await phone.pass(1000)
  }
  await phone.watch('moonbound_qnv/episode-01')
  await phone.tap('Pause')
  await phone.read(/^0:0/)

  // The slider of a clip that hasn't come yet leads nowhere.
  phone.turnLine('stuck')
  for (let page = 2; page <= 4; page++) await phone.swipe()
  await phone.slide('seek-slider', 0.2, 0.7)
  await phone.pass(500)
  phone.turnLine('good')
  await phone.watch('moonbound_qnv/episode-04')

  if (userId) await service.grant(userId, { coins: 1000 })
  open('the_wrong_groom', '5')
  await phone.watch('the_wrong_groom_qnv/episode-05')
  await phone.pass(60_000)
  await phone.tap('Skip the Wait')
  await phone.watch('the_wrong_groom_qnv/episode-06')
  open('vows_for_my_enemy', '1')
  await phone.watch('vows_for_my_enemy_qnv/episode-01')
  open('the_wrong_groom', '6')
  await phone.watch('the_wrong_groom_qnv/episode-06')
  await phone.pass(5000)
  const [clip] = phone.getSounding()
  if (!clip?.includes('the_wrong_groom_qnv/episode-06')) throw new Error(`${clip} plays instead`)

  if (platform === 'android') {
    // An earbud is lost and put back in.
    phone.loseHeadphones()
    await phone.pass(1000)
    phone.pressHeadphones()
    await phone.watch('the_wrong_groom_qnv/episode-06')
    await phone.pass(1000)
    phone.lock()
    await phone.pass(2000)
    phone.comeBack()
    await phone.watch('the_wrong_groom_qnv/episode-06')
  }
  // The one that was asked for, and the next one ahead of its time.
  strictEqual(await countPurchases(), 2)
}
