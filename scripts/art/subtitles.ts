/*
 * Writes one SubRip file per series and language by dividing the fixed episode length evenly among
 * the dialogue lines.
 */
import { join } from 'node:path'
import { clipDurationsMs } from '../../service/seed/catalogue'
import { seedDialogues } from '../../service/seed/dialogues'
import { mediaFolder, save } from './files'

const stamp = (ms: number) => `${new Date(ms).toISOString().slice(11, 23).replace('.', ',')}`

/** Subtitles for all clips of a series: the player reads SubRip files. */
export const writeSubtitles = () => {
  for (const [slug, lines] of Object.entries(seedDialogues)) {
    const turn = clipDurationsMs.episode / lines.length
    for (const language of ['en', 'de'] as const) {
      const cues = lines.map((line, i) => {
        // With turns of 3000 ms, the first two cues span 400–2900 and 3400–5900 ms, so a 500 ms
        // pause separates them.
        const span = `${stamp(i * turn + 400)} --> ${stamp((i + 1) * turn - 100)}`
        return `${i + 1}\n${span}\n${line[language]}\n`
      })
      save(join(mediaFolder, slug, `subtitles-${language}.srt`), cues.join('\n'))
    }
  }
}
