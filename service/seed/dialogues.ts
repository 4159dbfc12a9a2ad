import type { LanguageCode } from '@/contract/languageCodes'
import { clipDurationsMs } from './catalogue'
import { de } from './dialogues/de'
import { en } from './dialogues/en'
import { es } from './dialogues/es'
import { fr } from './dialogues/fr'
import { it } from './dialogues/it'
import { nl } from './dialogues/nl'
import { pl } from './dialogues/pl'
import { ptBR } from './dialogues/ptBR'
import { ru } from './dialogues/ru'
import { tr } from './dialogues/tr'

/** What is said in a series, by its slug: a line each, and an empty one between two scenes. */
export type SeriesLines = Record<string, string>

export const seedDialogues: Record<LanguageCode, SeriesLines> = {
  en,
  de,
  fr,
  es,
  'es-419': es,
  it,
  'pt-BR': ptBR,
  tr,
  pl,
  ru,
  nl,
}

export const readScenes = (lines = '') =>
  lines.split('\n\n').map((scene) =>
    scene
      .trim()
      .split(/\n\s*/)
      // French marks stand behind a space, where no line may break.
      .map((line) => line.replace(/ (?=[?!:])/g, '\u00a0')),
  )

/** The story goes on from episode to episode, from the trailer on; after its last scene it begins anew. */
export const subtitlesPath = (slug: string, episodeNumber: number, language: LanguageCode) =>
  `/media/${slug}/${language}/scene-${(episodeNumber % readScenes(en[slug]).length) + 1}.srt`

const stamp = (ms: number) => new Date(ms).toISOString().slice(11, 23).replace('.', ',')

/** A scene as the SubRip file that players read. */
export function writeSubtitles(slug: string, language: string, scene: number) {
  const lines = readScenes(seedDialogues[language as LanguageCode]?.[slug])[scene - 1] ?? []
  const turn = clipDurationsMs.episode / lines.length
  return lines
    .map((line, i) => `${i + 1}\n${stamp(i * turn + 400)} --> ${stamp((i + 1) * turn - 100)}\n${line}\n`)
    .join('\n')
}
