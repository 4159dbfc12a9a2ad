import { sanitizeParamsForLogging, sanitizeUrlForLogging } from './sanitizeUrlForLogging'

test.each([
  ['app://x?slug=a&TOKEN=abc&n=1', 'app://x?slug=a&TOKEN=[REDACTED]&n=1'],
  ['app://x?api_key=1&access_token=2', 'app://x?api_key=[REDACTED]&access_token=[REDACTED]'],
  ['app://x?mytoken=abc&tokens=2', 'app://x?mytoken=abc&tokens=2'],
])('redacts %s as %s', (url, expected) => {
  expect(sanitizeUrlForLogging(url)).toBe(expected)
})

test('redacts credentials in the parameters of a screen', () => {
  const params = { slug: 'a', idToken: 'abc', Password: 'abc', url: 'https://x.example/?token=abc&n=1' }
  expect(sanitizeParamsForLogging(params)).toEqual({
    slug: 'a',
    idToken: '[REDACTED]',
    Password: '[REDACTED]',
    url: 'https://x.example/?token=[REDACTED]&n=1',
  })
})
