import { formatShareCount } from './ShareButton'

it.each([
  [999, '999'],
  [9_999, '9,999'],
  [10_000, '10.0K'],
  [12_250, '12.3K'],
  [99_999, '100.0K'],
  [123_500, '124K'],
  [999_999, '1000K'],
  [1_150_000, '1.2M'],
  [99_999_999, '100.0M'],
  [123_456_789, '123M'],
])('shortens %d to %s', (count, text) => expect(formatShareCount(count)).toBe(text))
