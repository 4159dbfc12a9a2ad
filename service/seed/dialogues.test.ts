/*
 * Checks the seeded subtitles in three ways: translations must have the same shape as the English
 * text, episode numbers must loop over the scenes, and unknown names must give an empty result.
 * The expected values depend on the moonbound_qnv texts and on the episode clip length from the
 * catalogue, so changing either can break these tests.
 */
import { seedSeries } from './catalogue'
import { readScenes, seedDialogues, subtitlesPath, writeSubtitles } from './dialogues'

// Runs once per language code. `es` and `es-419` share one object, so the Spanish text is checked
// twice, and `en` is compared with itself.
test.each(Object.entries(seedDialogues))('has a translation of every line in %s', (_, lines) => {
  // Walks the slugs of the catalogue, not the keys of the dialogue object. Key order in a dialogue
  // file therefore doesn't matter, and a key that the catalogue lacks isn't looked at.
  const count = (texts: typeof lines) =>
    seedSeries.map(({ slug }) => [slug, readScenes(texts[slug]).map((scene) => scene.length)])
  // For moonbound_qnv both sides give [4, 3, 3, 3]. A line lost from the second scene would give
  // [4, 2, 3, 3] and fail, as would a series missing from one language, which reads as a single
  // scene with one empty line.
  expect(count(lines)).toEqual(count(seedDialogues.en))
})

test('continues the story from episode to episode, and starts again after the last scene', () => {
  // Takes the single digit before ".srt", so this works for scene numbers up to 9.
  const scenes = [0, 1, 2, 3, 4, 5].map(
    (number) => subtitlesPath('moonbound_qnv', number, 'pt-BR').match(/\d(?=\.srt)/)?.[0],
  )
  // moonbound_qnv has four scenes: episode 3 gives 3 % 4 + 1 = 4, and episode 4 gives 4 % 4 + 1 =
  // 1.
  expect(scenes.join()).toBe('1,2,3,4,1,2')
  // The second scene has three lines of 4000 ms each. Its second line starts at 1 * 4000 + 400 and
  // ends at 2 * 4000 - 100. The leading line break is the empty line that SubRip needs between
  // subtitles.
  expect(writeSubtitles('moonbound_qnv', 'pt-BR', 2)).toContain(
    '\n2\n00:00:04,400 --> 00:00:07,900\nQue venha. Agora você é uma de nós.\n',
  )
})

// The first two rows have a real language and must be stopped by the own-property check. The last
// two must be stopped by the language check: in the last row, "name" is an own property of the
// inherited `Object` function, so the property check alone would let it through.
test.each([
  ['no_such_series', 'en'],
  ['constructor', 'en'],
  ['moonbound_qnv', 'constructor'],
  // `Object.name` is a string, as dialogues are.
  ['name', 'constructor'],
])('writes no subtitles for the series %s in the language %s', (slug, language) => {
  // Asks for scene 1, which every non-empty dialogue has, so the empty result comes from the names
  // and not from a scene number out of range.
  expect(writeSubtitles(slug, language, 1)).toBe('')
})
