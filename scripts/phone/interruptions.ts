import type { Phone } from './startPhone'

/** Whatever comes between a viewer and a clip. It never plays on to nobody, and goes on where it was. */
export async function interrupt(phone: Phone) {
  async function expectSilence(when: string, ms = 70_000) {
    await phone.pass(ms)
    const [clip] = phone.getSounding()
    if (clip) throw new Error(`${clip} can be heard ${when}`)
  }

  phone.openLink('https://www.morvelatv.example/?slug=moonbound_qnv')
  await phone.watch('moonbound_qnv/trailer')

  phone.turnLine('stuck')
  await phone.pass(1000)
  phone.leave()
  phone.turnLine('good')
  await expectSilence('after the app was left while the clip waited for data')
  phone.comeBack()
  await phone.watch('moonbound_qnv/trailer')

  phone.turnLine('stuck')
  await phone.swipe()
  await phone.swipe()
  phone.leave()
  phone.turnLine('good')
  await expectSilence('after the app was left while the clip was loading')
  phone.comeBack()
  await phone.watch('moonbound_qnv/episode-02')

  phone.lock()
  await expectSilence('on a locked phone')
  phone.comeBack()
  await phone.watch('moonbound_qnv/episode-02')

  await phone.pass(1000)
  phone.leave()
  await phone.pass(5000)
  if (phone.getSounding().length === 0) throw new Error('The small window stands still')
  await phone.pass(60_000)
  phone.closeSmallWindow()
  await expectSilence('after the small window was closed')
  phone.comeBack()
  await phone.watch('moonbound_qnv/episode-03')

  // Each time the controls are there, for the way on.
  for (const stop of [phone.loseHeadphones, phone.silence]) {
    stop()
    await expectSilence('after something else has stopped it')
    await phone.tap('player-toggle')
    await phone.watch('moonbound_qnv/episode-03')
  }

  await phone.pass(20_000)
  phone.turnLine('lost')
  await phone.read('Something went wrong')
  for (let second = 0; second < 60; second++) {
    await phone.pass(1000)
    if (!phone.getTexts().includes('Something went wrong')) throw new Error('The lost line is forgotten')
  }
  phone.turnLine('good')
  await phone.watch('moonbound_qnv/episode-03')
  await phone.read(/^0:2\d/)

  phone.turnLine('lost')
  phone.openLink('morvelatv://playlist?slug=vows_for_my_enemy_qnv')
  await phone.read('Something went wrong')
  phone.turnLine('good')
  await phone.watch('vows_for_my_enemy_qnv')
}
