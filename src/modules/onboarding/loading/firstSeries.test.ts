import type { DiscoverySeries } from '@/contract/records/series'
import { findFirstSeries, getSlugParts } from './firstSeries'

const shelf = (...slugs: (string | undefined)[]) => ({
  data: slugs.map((slug) => ({ slug }) as DiscoverySeries),
})

test.each([
  [
    'the earliest shelf wins, not the first part',
    [shelf('one'), shelf('b_qnv'), shelf('a_qnv')],
    ['a_', 'b_'],
    'b_qnv',
  ],
  ['a part counts anywhere in the slug', [shelf('my_lost_duke')], ['lost'], 'my_lost_duke'],
  ['capital letters count', [shelf('Duke', 'duke')], ['duke'], 'duke'],
  ['a series without a slug never fits', [shelf(undefined, 'duke')], ['duke'], 'duke'],
  ['nothing fits', [shelf('duke')], ['king'], undefined],
  ['no parts', [shelf('duke')], [], undefined],
  ['no shelves', [], ['duke'], undefined],
])('%s', (_, shelves, parts, slug) => {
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
])('takes the slug parts of %s', (_, genre, fromExperiment, parts) => {
  expect(getSlugParts(genre, fromExperiment)).toEqual(parts)
})
