/** With this rate, a loop of four seconds is a whole number of AAC frames. */
export const sampleRate = 32_000

type Mood = { root: number; chords: number[][]; pluck: number; low: number }

const minor: Mood['chords'] = [
  [0, 7, 12, 15, 19],
  [-4, 3, 8, 12, 15],
  [-9, 3, 7, 10, 15],
  [-2, 5, 10, 14, 17],
]
const major: Mood['chords'] = [
  [0, 7, 12, 16, 19],
  [-3, 4, 9, 12, 16],
  [-7, 5, 9, 12, 17],
  [-5, 7, 11, 14, 19],
]

const moodOf = (tags: string[], seed: number): Mood => {
  const has = (...wanted: string[]) => wanted.some((tag) => tags.includes(tag))
  const light = has('comedy', 'fake_dating', 'christmas', 'summer', 'young_adult')
  const root = 45 + ((seed * 5) % 7)
  return {
    root,
    chords: light ? major : minor,
    pluck: light ? 0.34 : 0.2,
    low: has('thriller', 'mafia', 'revenge', 'werewolf') ? 0.5 : 0.25,
  }
}

const pitch = (note: number) => 440 * 2 ** ((note - 69) / 12)

/** Adds a soft tone to the loop. A tone that continues beyond the end is added to the start. */
const addTone = (
  loop: Float32Array,
  at: number,
  note: number,
  length: number,
  loud: number,
  attack: number,
) => {
  const step = (2 * Math.PI * pitch(note)) / sampleRate
  for (let i = 0; i < length * sampleRate; i++) {
    const time = i / sampleRate
    const shape = Math.min(1, time / attack) * Math.min(1, (length - time) / (length * 0.6)) ** 2
    const body = Math.sin(i * step) + 0.35 * Math.sin(i * step * 2.002) + 0.12 * Math.sin(i * step * 3.003)
    const place = (Math.round(at * sampleRate) + i) % loop.length
    loop[place] = (loop[place] ?? 0) + body * shape * loud
  }
}

/** Composes a quiet piece of one to four chords that loops seamlessly, as 16-bit mono samples. */
export const compose = (tags: string[], seed: number, seconds: number, from = 0) => {
  const mood = moodOf(tags, seed)
  const loop = new Float32Array(seconds * sampleRate)
  const bars = Math.max(1, seconds / 4)
  for (let bar = 0; bar < bars; bar++) {
    const chord = mood.chords[(from + bar) % 4] as number[]
    for (const [i, note] of chord.entries()) {
      addTone(loop, bar * 4, mood.root + note, 5.5, i === 0 ? mood.low : 0.13, 1.2)
    }
    for (let beat = 0; beat < 8; beat++) {
      const note = chord[1 + ((beat * 3 + seed) % (chord.length - 1))] as number
      addTone(
        loop,
        bar * 4 + beat * 0.5,
        mood.root + 24 + note,
        1.8,
        mood.pluck * (beat % 2 ? 0.6 : 1),
        0.008,
      )
    }
  }
  const loudest = loop.reduce((most, value) => Math.max(most, Math.abs(value)), 0)
  return Buffer.from(Int16Array.from(loop, (value) => (value / loudest) * 17_000).buffer)
}
