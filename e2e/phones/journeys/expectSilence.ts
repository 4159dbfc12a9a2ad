import type { Phone } from '../phone/startPhone'

/** Waits, by default for longer than a clip, and throws an error if a clip is playing then. */
export async function expectSilence(phone: Phone, when: string, ms = 70_000) {
  await phone.wait(ms)
  const [clip] = phone.getPlayingClips()
  if (clip) throw new Error(`${clip} plays ${when}`)
}
