/*
 * Tests how the readers work in combination, by applying one reader for a nested object to
 * variations of a valid book. Some variations are repaired and others rejected as a whole,
 * depending on which reader covers the changed field.
 */
import {
  dateString,
  INVALID,
  listOf,
  mapOf,
  nullable,
  number,
  object,
  optional,
  type Reader,
  string,
  withDefault,
} from './readers'

interface Book {
  id: number
  title: string
  pages: number
  author?: { name: string }
  tags: string[]
  readers: Record<string, number | null>
}

/**
 * `title` has no reader, which the types allow because it is a plain string. The cases about
 * unchecked fields depend on this.
 */
const readBook: Reader<Book> = object({
  id: number,
  pages: withDefault(number, 1),
  author: optional(object<{ name: string }>({ name: string })),
  tags: listOf(string),
  readers: mapOf(nullable(number)),
})
const book = { id: 1, title: 'A', pages: 5, tags: ['new'], readers: { ada: 3 }, extra: 'unchecked' }

// A list drops an invalid member, so `[null, 'new', 7]` becomes `['new']`. The map keeps its
// entry, because `nullable` returns null before the map sees an invalid result.
test.each<[string, object, object | undefined]>([
  ['removes an invalid optional field', { ...book, author: [] }, { ...book, author: undefined }],
  ['replaces an invalid field with its default', { ...book, pages: '5' }, { ...book, pages: 1 }],
  ['removes invalid members of a list', { ...book, tags: [null, 'new', 7] }, book],
  [
    'replaces an invalid member of a map with null',
    { ...book, readers: { ada: 3, eve: {} } },
    { ...book, readers: { ada: 3, eve: null } },
  ],
  [
    'removes an object from an unchecked field',
    { ...book, title: { en: 'A' } },
    { ...book, title: undefined },
  ],
  ['leaves null in an unchecked field', { ...book, title: null }, { ...book, title: null }],
  ['rejects a list without a valid member', { ...book, tags: [null] }, undefined],
  ['rejects an object without a required field', { ...book, id: undefined }, undefined],
  ['rejects an object in place of a list', { ...book, tags: {} }, undefined],
  ['rejects a list in place of an object', [book], undefined],
])('%s', (_, value, expected) => {
  // `toEqual` ignores properties that are undefined, so it doesn't distinguish a removed field
  // from one set to undefined.
  expect(readBook(value)).toEqual(expected ?? INVALID)
})

test('returns a valid value itself, so that comparisons by reference see no change', () => {
  // `toBe` compares references, so an unnecessary copy fails here although `toEqual` would accept
  // it.
  expect(readBook(book)).toBe(book)
})

test.each([
  ['2030-01-02T03:04:05.000Z', true],
  ['soon', false],
  [5, false],
  [null, false],
])('reads %j as a date string: %s', (value, isValid) => {
  expect(dateString(value) !== INVALID).toBe(isValid)
})
