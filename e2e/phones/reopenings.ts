import type { Platform } from './interfaces/reactModules'
import type { Phone, Start } from './startPhone'

const link = 'morvelatv://playlist?slug=moonbound_qnv&episodeNumber=2'

/** The system has ended the app, and the viewer opens it again: by a link, a push, or from the recent apps. */
export async function reopen(open: (how: Start) => Phone, platform: Platform) {
  async function use(how: Start, steps: (phone: Phone) => Promise<void>) {
    const phone = open(how)
    try {
      await steps(phone)
      phone.leave()
      await phone.pass(1000)
    } finally {
      phone.stop()
    }
  }

  for (const isPush of [false, true]) {
    const name = isPush ? 'push' : 'link'
    await use({ opening: { link, isPush }, isSlow: platform === 'ios' }, async (phone) => {
      await phone.see('For You')
      await phone.tellLinkService()
      await phone.pass(3000)
      await phone.watch('moonbound_qnv/episode-02')
      await phone.pass(6000)
      if (phone.hasPlayedAnew()) throw new Error(`A ${name} that opens the app is followed twice`)
      // As after a refusal: the link service then answers each start with an error of its own.
      phone.memory.isLinkTrackingOff = true
    })
    if (platform === 'ios') continue
    await use({}, async (phone) => {
      await phone.see('For You')
      await phone.pass(5000)
      if (phone.getSounding().length > 0) throw new Error(`An old ${name} is followed again`)
    })
  }

  // The app is still starting.
  await use({}, async (phone) => {
    phone.openLink('morvelatv://more/language')
    await phone.read('Deutsch')
  })

  if (platform === 'android') return
  await use({ isUnseen: true }, async (phone) => {
    await phone.see('For You')
    await phone.pass(10_000)
    if (phone.countVisits() > 0) throw new Error('A silent push counts as a visit')
    phone.comeBack()
    await phone.until('A visit', () => phone.countVisits() > 0)
    await phone.pass(10_000)
    if (phone.countVisits() > 1) throw new Error('A visit counts twice')
  })
  // An iPhone ends the app when its settings give it another language.
  await use({ language: 'de' }, (phone) => phone.read('Startseite'))
}
