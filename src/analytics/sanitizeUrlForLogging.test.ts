import { sanitizeUrlForLogging } from './sanitizeUrlForLogging'

test.each([
  ['app://x?slug=a&TOKEN=abc&n=1', 'app://x?slug=a&TOKEN=[REDACTED]&n=1'],
  ['app://x?api_key=1&access_token=2', 'app://x?api_key=[REDACTED]&access_token=[REDACTED]'],
  ['app://x?mytoken=abc&tokens=2', 'app://x?mytoken=abc&tokens=2'],
])('%s', (url, expected) => {
  expect(sanitizeUrlForLogging(url)).toBe(expected)
})
