import type { Journey } from './journey'

/** Offline, Android's sign-in with Google fails before it shows anything, so the app must explain why. */
export const signIn: Journey = async ({ launch, platform }) => {
  if (platform === 'ios') return
  const phone = launch()
  await phone.waitForText('For You')
  phone.openLink('morvelatv://sign-in')
  await phone.waitForText('Continue with Google')
  phone.setConnection('offline')
  await phone.tap('Continue with Google')
  await phone.waitForText('No connection')
  phone.setConnection('good')
  await phone.tap('Dismiss')
}
