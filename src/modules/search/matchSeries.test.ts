import type { SearchPrefetchData, SearchSeries } from '@/contract/records/series'
import { matchSeries } from './matchSeries'

const series = (id: number, title: string, more: Partial<SearchSeries> = {}) =>
  ({
    id,
    title,
    baseTitle: title,
    tags: { tagIds: [] },
    castMembers: { castMemberIds: [] },
    ...more,
  }) as unknown as SearchSeries
const data = {
  tags: [{ tagId: 4, name: 'Werewolves' }],
  castMembers: [
    { id: 8, firstName: 'Odette', lastName: 'Marlowe' },
    { id: 9, firstName: 'Cher' },
  ],
} as SearchPrefetchData
const catalogue = [
  series(1, 'Moonbound', { tags: { tagIds: [4, 99] }, castMembers: { castMemberIds: [9] } }),
  series(2, 'The Wrong Groom', { castMembers: { castMemberIds: [8, 99] } }),
  series(3, 'Mondsüchtig', { baseTitle: 'Moonbound 2' }),
  series(4, 'Miłość', { baseTitle: 'Midnight at Hotel Aurelia' }),
  series(5, 'Cœur à louer'),
  series(6, 'The Heiress on Floor Nine'),
]

it.each([
  ['moonbound', [1, 3]],
  ['mounbound', [1, 3]],
  ['groom', [2]],
  ['werewolves', [1]],
  ['odette marlowe', [2]],
  ['cher', [1]],
  ['milosc', [4]],
  ['hotel midnight', [4]],
  ['the he', [6, 2, 1]],
  ['coeur', [5, 1]],
  ['cœur', [5, 1]],
  ['zzqx', []],
])('finds series by "%s"', async (query, ids) => {
  expect((await matchSeries(query, catalogue, data))?.map(({ id }) => id)).toEqual(ids)
})

it('does not block other code while it searches a large catalogue, and can be aborted', async () => {
  const many = Array.from({ length: 2000 }, (_, id) => series(id, `The heir of house number ${id}`))
  const controller = new AbortController()
  let ticks = 0
  const timer = setInterval(() => {
    ticks++
    if (ticks === 3) controller.abort()
  })
  const matches = await matchSeries('house of the heir', many, data, controller.signal)
  clearInterval(timer)
  expect(matches).toBeUndefined()
  expect(ticks).toBe(3)
})
