/*
 * Checks that a supported code is kept, while an unsupported, missing or differently cased one
 * becomes English.
 */
import { languageCodesSchema } from './languages'

test.each([
  ['pt-BR', 'pt-BR'],
  ['pt-br', 'en'],
  ['sv', 'en'],
  [undefined, 'en'],
])('parses the language %p as %s', (value, expected) => {
  expect(languageCodesSchema.parse(value)).toBe(expected)
})
