import type { Journey } from './journey'

/** A message of the CRM stays on top of the app until the viewer closes it, whatever happens in the meantime. */
export const crmMessage: Journey = async ({ launch, platform }) => {
  const phone = launch()
  await phone.waitForText('For You')
  phone.sendCrmMessage('<a class="close-btn">×</a>')
  phone.leaveApp()
  await phone.wait(1000)
  phone.returnToApp()
  await phone.waitForView('WebView')

  phone.leaveApp()
  await phone.wait(1000)
  phone.killWebViews()
  phone.returnToApp()
  await phone.waitForView('WebView')

  if (platform === 'ios') {
    phone.openLink('morvelatv://sign-in')
    await phone.waitForText('Continue with Google')
    await phone.tap('Dismiss')
    await phone.waitForView('WebView')
  }
  // The app adds a close button to a message that hasn't rendered within 2 s.
  await phone.wait(3000)
  await phone.tap('Dismiss')
}
