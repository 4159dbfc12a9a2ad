import { isLanguageCode, type LanguageCode } from '@/contract/languages'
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

/** Dialogues by series, with a line for each subtitle and an empty line between scenes. */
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
      // French has a space before these marks. Don't break the line there.
      .map((line) => line.replace(/ (?=[?!:])/g, '\u00a0')),
  )

/** Each episode has the next scene. After the last scene, the first one is used again. */
export const subtitlesPath = (slug: string, episodeNumber: number, language: LanguageCode) =>
  `/media/${slug}/${language}/scene-${(episodeNumber % readScenes(en[slug]).length) + 1}.srt`

const formatTime = (ms: number) => new Date(ms).toISOString().slice(11, 23).replace('.', ',')

/** Returns a scene in the SubRip format (.srt), or an empty string if there is no such scene. */
export function writeSubtitles(slug: string, language: string, scene: number) {
  // Both names come from a URL, so `slug` can also be the name of an inherited property, such as "constructor".
  if (!isLanguageCode(language) || !Object.hasOwn(seedDialogues[language], slug)) return ''
  const lines = readScenes(seedDialogues[language][slug])[scene - 1] ?? []
  const lineDurationMs = clipDurationsMs.episode / lines.length
  return lines
    .map(
      (line, i) =>
        `${i + 1}\n${formatTime(i * lineDurationMs + 400)} --> ${formatTime((i + 1) * lineDurationMs - 100)}\n${line}\n`,
    )
    .join('\n')
}
