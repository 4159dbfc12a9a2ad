import { Platform } from 'react-native'
import { parseResponseText } from './responseBody'

const json = JSON.stringify({ title: 'He said "[{" \\', episodes: [{ id: 1 }, { id: 2 }] })

const parseOn = (os: typeof Platform.OS, text: string) => {
  jest.replaceProperty(Platform, 'OS', os)
  return () => parseResponseText(text, 'GET /series')
}

test('reports a lost connection wherever Android has truncated the response', () => {
  for (let length = 1; length < json.length; length++) {
    expect(parseOn('android', json.slice(0, length))).toThrow('The network connection was lost')
  }
  expect(parseOn('android', json)()).toEqual(JSON.parse(json))
})

test('recognises a truncated response with many escaped quotes within a second', () => {
  const truncated = `{"title":"${'\\"'.repeat(100_000)}`
  const start = performance.now()
  expect(parseOn('android', truncated)).toThrow('The network connection was lost')
  expect(performance.now() - start).toBeLessThan(1000)
})

test.each([
  ['android', json.replace('"id":1', '"id":NaN')],
  ['android', `${json}}`],
  ['android', 'Service unavailable'],
  // On iOS and in browsers, `fetch` rejects truncated responses, so the service itself has sent this malformed JSON.
  ['ios', json.slice(0, -1)],
  ['web', json.slice(0, -1)],
] as const)('on %s, names the source of the malformed JSON %s', (os, text) => {
  expect(parseOn(os, text)).toThrow('Malformed JSON from GET /series')
})
