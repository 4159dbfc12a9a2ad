import { INVALID } from '../readers'
import { readSearchData, readSeriesMetadata, readShelf, readShelves } from './series'

const bare = { id: 7, slug: 'moonbound' }
const shown = { ...bare, title: '', summary: '', coverUrl: '', episodesCount: 0 }

test.each([
  ['a shelf without series', readShelf, { title: 'New' }, { title: 'New', data: [] }],
  ['a series without a slug', readSeriesMetadata, { id: 7 }, { ...shown, slug: undefined }],
  [
    'a search without titles, tags and cast',
    readSearchData,
    { seriesList: [{ ...bare, baseTitle: null, tags: null, castMembers: { castMemberIds: null } }] },
    {
      seriesList: [{ ...shown, baseTitle: '', tags: { tagIds: [] }, castMembers: { castMemberIds: [] } }],
      tags: [],
      castMembers: [],
    },
  ],
  ['shelves that are all empty as invalid', readShelves, { shelves: [{ title: 'New' }] }, INVALID],
])('reads %s', (_, read: (value: unknown) => unknown, value, expected) => {
  expect(read(value)).toEqual(expected)
})
