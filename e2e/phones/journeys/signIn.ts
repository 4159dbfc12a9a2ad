import type { Journey } from './journey'

/** Signing in with Google fails offline. Only Android finds out before the viewer does. */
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
