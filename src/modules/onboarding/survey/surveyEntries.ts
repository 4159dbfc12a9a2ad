import type { LanguageCode } from '@/contract/languages'
import type { AcquisitionSurveyPayload } from '@/contract/records/acquisitionSurvey'

export interface SurveyEntry {
  key: string
  /** Without one the answer's text is the catalog's. */
  label?: string
}

const OTHER = 'other'

function shuffle<T>(list: readonly T[]) {
  const shuffled = [...list]
  for (let last = shuffled.length - 1; last > 0; last--) {
    const chosen = Math.floor(Math.random() * (last + 1))
    ;[shuffled[last], shuffled[chosen]] = [shuffled[chosen] as T, shuffled[last] as T]
  }
  return shuffled
}

/** The answers in a random order, so that none profits from its place; "other" always comes last. */
export function buildSurveyEntries(
  { options, includeOther }: AcquisitionSurveyPayload,
  language: LanguageCode,
): SurveyEntry[] {
  const labels = new Map(options.map(({ key, label }) => [key, label[language] || label.en || key]))
  const keys = shuffle([...labels.keys()].filter((key) => !(includeOther && key === OTHER)))
  if (includeOther) keys.push(OTHER)
  return keys.map((key) => ({ key, label: labels.get(key) }))
}
