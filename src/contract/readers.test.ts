import {
  listOf,
  mapOf,
  nullable,
  number,
  optional,
  or,
  type Reader,
  record,
  text,
  time,
  wrong,
} from './readers'

interface Book {
  id: number
  title: string
  pages: number
  author?: { name: string }
  tags: string[]
  readers: Record<string, number | null>
}

const readBook: Reader<Book> = record({
  id: number,
  pages: or(number, 1),
  author: optional(record<{ name: string }>({ name: text })),
  tags: listOf(text),
  readers: mapOf(nullable(number)),
})
const book = { id: 1, title: 'A', pages: 5, tags: ['new'], readers: { ada: 3 }, extra: 'kept' }

test.each<[string, object, object | undefined]>([
  ['a field that can be spared', { ...book, author: [] }, { ...book, author: undefined }],
  ['a field with a value of its own', { ...book, pages: '5' }, { ...book, pages: 1 }],
  ['a member of a list', { ...book, tags: [null, 'new', 7] }, book],
  [
    'a member of a map',
    { ...book, readers: { ada: 3, eve: {} } },
    { ...book, readers: { ada: 3, eve: null } },
  ],
  ['a record in place of a text', { ...book, title: { en: 'A' } }, { ...book, title: undefined }],
  ['a text without harm', { ...book, title: null }, { ...book, title: null }],
  ['all members of a list', { ...book, tags: [null] }, undefined],
  ['a field that is needed', { ...book, id: undefined }, undefined],
  ['a list that is needed', { ...book, tags: {} }, undefined],
  ['the record itself', [book], undefined],
])('what is left of a value when this is wrong: %s', (_, value, expected) => {
  expect(readBook(value)).toEqual(expected ?? wrong)
})

test('a right value stays the same, so that nothing counts as changed', () => {
  expect(readBook(book)).toBe(book)
})

test.each([
  ['2030-01-02T03:04:05.000Z', true],
  ['soon', false],
  [5, false],
  [null, false],
])('%j is a time: %s', (value, isTime) => {
  expect(time(value) !== wrong).toBe(isTime)
})
