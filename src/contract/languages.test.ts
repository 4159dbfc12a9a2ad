import { languageCodesSchema } from './languages'

test.each([
  ['pt-BR', 'pt-BR'],
  ['pt-br', 'en'],
  ['sv', 'en'],
  [undefined, 'en'],
])('the language %p reads as %s', (value, expected) => {
  expect(languageCodesSchema.parse(value)).toBe(expected)
})
