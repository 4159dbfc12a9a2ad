import type { AcquisitionSurveyPayload } from '@/contract/records/acquisitionSurvey'
import { buildSurveyEntries } from './surveyEntries'

const options: AcquisitionSurveyPayload['options'] = [
  { key: 'tv', label: { en: 'Television', de: 'Fernsehen' } },
  { key: 'friend', label: { en: 'A friend', de: '' } },
  { key: 'ads', label: { fr: 'Publicité' } },
]

test('falls back to the English label or the key, and puts "other" last', () => {
  const entries = buildSurveyEntries({ options, includeOther: true }, 'de')
  expect(entries.at(-1)).toEqual({ key: 'other', label: undefined })
  expect(entries.map(({ label }) => label)).toEqual(expect.arrayContaining(['Fernsehen', 'A friend', 'ads']))
})

test('shuffles the options', () => {
  const firsts = Array.from(
    { length: 200 },
    () => buildSurveyEntries({ options, includeOther: false }, 'en')[0]?.key,
  )
  expect(new Set(firsts)).toEqual(new Set(['tv', 'friend', 'ads']))
})

test('uses the last one of several options with the same key, even for "other"', () => {
  const twice = [...options, { key: 'tv', label: { en: 'TV' } }, { key: 'other', label: { en: 'Else' } }]
  const entries = buildSurveyEntries({ options: twice, includeOther: true }, 'en')
  expect(entries).toHaveLength(4)
  expect(entries).toContainEqual({ key: 'tv', label: 'TV' })
  expect(entries.at(-1)).toEqual({ key: 'other', label: 'Else' })
})
