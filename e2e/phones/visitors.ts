import type { Platform } from './interfaces/reactModules'
import type { Phone } from './startPhone'

/** What stands over the app for a while: whatever happens meanwhile, it is there until the viewer closes it. */
export async function receive(phone: Phone, platform: Platform) {
  phone.sendMessage('<a class="close-btn">×</a>')
  phone.leave()
  await phone.pass(1000)
  phone.comeBack()
  await phone.seeView('WebView')

  phone.leave()
  await phone.pass(1000)
  phone.endPages()
  phone.comeBack()
  await phone.seeView('WebView')

  if (platform === 'ios') {
    phone.openLink('morvelatv://sign-in')
    await phone.read('Continue with Google')
    await phone.tap('Dismiss')
    await phone.seeView('WebView')
  }
  // The page hasn't said by then how it closes.
  await phone.pass(3000)
  await phone.tap('Dismiss')

  if (platform === 'ios') return
  phone.openLink('morvelatv://sign-in')
  await phone.read('Continue with Google')
  phone.turnLine('lost')
  await phone.tap('Continue with Google')
  await phone.read('No connection')
  phone.turnLine('good')
  await phone.tap('Dismiss')
}
