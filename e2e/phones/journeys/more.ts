import type { Journey } from './journey'

/** A viewer plays the daily puzzle, then taps a notification that opens the list of languages. */
export const more: Journey = async ({ launch }) => {
  const phone = launch()
  await phone.tap('More')
  await phone.tap('Daily Puzzle')
  await phone.waitForView('WebView')
  phone.killWebViews()
  await phone.waitForView('WebView')
  await phone.tap('Dismiss')
  await phone.tap('Notifications')
  await phone.tap('Push Notifications')
  phone.receivePush('morvelatv://more/language')
  await phone.wait(500)
  phone.leaveApp()
  await phone.wait(500)
  phone.returnToApp()
  await phone.wait(500)
  await phone.tapNotification()
  await phone.tap('Deutsch')
  await phone.tap('Save')
  await phone.waitForText('Startseite')
}
