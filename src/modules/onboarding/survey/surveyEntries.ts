import type { LanguageCode } from '@/contract/languages'
import type { AcquisitionSurveyPayload } from '@/contract/records/acquisitionSurvey'

export interface SurveyEntry {
  key: string
  /** The text of the option. If it is missing, the app's own text for this key is used. */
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

/**
 * Returns the options in random order, so that their order doesn't influence the answers. "other" is always the last
 * one.
 */
export function buildSurveyEntries(
  { options, includeOther }: AcquisitionSurveyPayload,
  language: LanguageCode,
): SurveyEntry[] {
  const labels = new Map(options.map(({ key, label }) => [key, label[language] || label.en || key]))
  const keys = shuffle([...labels.keys()].filter((key) => !(includeOther && key === OTHER)))
  if (includeOther) keys.push(OTHER)
  return keys.map((key) => ({ key, label: labels.get(key) }))
}
