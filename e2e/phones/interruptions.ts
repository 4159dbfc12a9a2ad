import type { Phone } from './startPhone'

/** Whatever comes between a viewer and a clip. It never plays on to nobody, and goes on where it was. */
export async function interrupt(phone: Phone) {
  async function expectSilence(when: string, ms = 70_000) {
    await phone.pass(ms)
    const [clip] = phone.getSounding()
    if (clip) throw new Error(`${clip} can be heard ${when}`)
  }

  phone.openLink('https://www.morvelatv.example/?slug=the_wrong_groom_qnv&episodeNumber=5')
  await phone.watch('the_wrong_groom_qnv/episode-05')
  await phone.pass(59_200)
  phone.lock()
  await expectSilence('on a phone that was locked shortly before the end')
  // It may cost coins.
  if (phone.getTexts().includes('Skip the Wait')) throw new Error('The next episode comes to a locked phone')
  phone.comeBack()
  await phone.read('Skip the Wait')

  phone.openLink('morvelatv://recommendation?seriesId=6&countdown=5000')
  await phone.read('Her brother lost two million')
  phone.lock()
  await expectSilence('on a phone that was locked at a recommendation')
  phone.comeBack()
  await expectSilence('as soon as the viewer is back at a recommendation', 4000)
  await phone.watch('collateral_heart_qnv/trailer')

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

  phone.leave()
  await phone.pass(70_000)
  phone.replayInSmallWindow()
  await phone.watch('moonbound_qnv/episode-03')
  await phone.pass(5000)
  phone.comeBack()
  await phone.pass(5000)
  if (!phone.getSounding()[0]?.includes('moonbound_qnv/episode-03'))
    throw new Error('What was played again in the small window is left')

  async function leaveAndTurnScreenOff() {
    phone.leave()
    await phone.pass(2000)
    phone.turnScreenOff()
    await expectSilence('from the small window while the screen is off')
    phone.comeBack()
  }
  async function silenceInControlCentre() {
    phone.cover(true)
    await phone.pass(2000)
    phone.silence()
    await phone.pass(200)
    phone.cover(false)
  }
  async function silenceWhileItWaits() {
    phone.turnLine('stuck')
    await phone.pass(2000)
    phone.silence()
    phone.turnLine('good')
  }
  // Each time the controls are there, for the way on.
  for (const stop of [
    phone.loseHeadphones,
    phone.silence,
    leaveAndTurnScreenOff,
    silenceInControlCentre,
    silenceWhileItWaits,
  ]) {
    await stop()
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
  await phone.read(/^0:[2-5]/)

  phone.turnLine('lost')
  phone.openLink('morvelatv://playlist?slug=vows_for_my_enemy_qnv')
  await phone.read('Something went wrong')
  phone.turnLine('good')
  await phone.watch('vows_for_my_enemy_qnv')
}
