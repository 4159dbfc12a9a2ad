import type { Phone } from '../phone/startPhone'

/** Fails if a clip can be heard after this time, by default longer than a clip. */
export async function expectSilence(phone: Phone, when: string, ms = 70_000) {
  await phone.wait(ms)
  const [clip] = phone.getPlayingClips()
  if (clip) throw new Error(`${clip} plays ${when}`)
}
