import type { DiscoverySeries } from '@/contract/records/series'
import { findFirstSeries, getSlugParts } from './firstSeries'

const shelf = (...slugs: (string | undefined)[]) => ({
  data: slugs.map((slug) => ({ slug }) as DiscoverySeries),
})

test.each([
  [
    'the series on the first shelf, regardless of the order of the parts',
    [shelf('one'), shelf('b_qnv'), shelf('a_qnv')],
    ['a_', 'b_'],
    'b_qnv',
  ],
  ['a series with the part anywhere in its slug', [shelf('my_lost_duke')], ['lost'], 'my_lost_duke'],
  ['only a slug with the same case', [shelf('Duke', 'duke')], ['duke'], 'duke'],
  ['no series without a slug', [shelf(undefined, 'duke')], ['duke'], 'duke'],
  ['nothing if no slug matches', [shelf('duke')], ['king'], undefined],
  ['nothing without parts', [shelf('duke')], [], undefined],
  ['nothing without shelves', [], ['duke'], undefined],
])('finds %s', (_, shelves, parts, slug) => {
  expect(findFirstSeries(shelves, parts)?.slug).toBe(slug)
})

test.each([
  [
    'the table without an experiment',
    'fakeDating',
    undefined,
    ['mrs_hale_for_thirty_days_qnv', 'boyfriend_by_contract_qnv'],
  ],
  [
    'the table for a genre that the experiment lacks',
    'darkRomance',
    [{ id: 'other', seriesSlug: ['x'] }],
    ['collateral_heart_qnv'],
  ],
  [
    "the experiment's first entry",
    'fakeDating',
    [
      { id: 'fakeDating', seriesSlug: ['x'] },
      { id: 'fakeDating', seriesSlug: ['y'] },
    ],
    ['x'],
  ],
  ["the experiment's empty entry", 'fakeDating', [{ id: 'fakeDating', seriesSlug: [] }], []],
  ['nothing without a genre', undefined, [{ id: 'fakeDating', seriesSlug: ['x'] }], []],
])('returns the slug parts from %s', (_, genre, fromExperiment, parts) => {
  expect(getSlugParts(genre, fromExperiment)).toEqual(parts)
})
