import type { Phone } from '../phone/startPhone'

/** Throws an error if a clip is playing after `ms`. The default is longer than the duration of a clip. */
export async function expectSilence(phone: Phone, when: string, ms = 70_000) {
  await phone.wait(ms)
  const [clip] = phone.getPlayingClips()
  if (clip) throw new Error(`${clip} plays ${when}`)
}
