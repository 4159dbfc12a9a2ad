import { captureError } from '@/platform/services/errorService'
import { reportError } from '@/state/reportError'
import { sendErrorToSentry } from './sendErrorToSentry'
import { trackInfo } from './trackInfo'

jest.mock('@/platform/services/errorService')
jest.mock('./trackInfo')

const captured = jest.mocked(captureError)
const tracked = jest.mocked(trackInfo)

beforeEach(() => jest.clearAllMocks())

const typeError = new TypeError('It broke')

it.each([
  ['an error', typeError, { message: 'It broke', stack: typeError.stack }],
  ['a string', 'It broke', { message: 'It broke' }],
  ['another value', 404, { message: 'Unknown error', cause: 404 }],
  ['undefined', undefined, { message: 'Unknown error' }],
])('reports %s with the given name, and tracks it once', (_, error, expected) => {
  const context = { extra: { step: 1 } }
  sendErrorToSentry({ name: 'AppInitError', error, context })
  expect(captured.mock.calls).toEqual([[expect.any(Error), { ...context, level: 'error' }]])
  expect(captured.mock.calls[0]?.[0]).toMatchObject({ name: 'AppInitError', ...expected })
  expect(tracked.mock.calls).toEqual([['AppInitError', { error, context }]])
})

it.each([
  ['Network request failed', false],
  ['NETWORK ERROR', false],
  ['The connection appears to be offline.', false],
  ['Gave up: timeout exceeded after 3 s', false],
  ['REQUEST ABORTED', false],
  ['Failed to fetch', false],
  ['Trouble reaching the Branch servers, please try again shortly.', false],
  [
    'Trouble initializing Branch. Branch API Error: poor network connectivity. Please try again later.',
    false,
  ],
  ['fetch failed: Unable to resolve host', false],
  ['HTML from a captive portal', false],
  ['HTML with status 502', true],
  ['cancelled', false],
  ['canceled', true],
  ['The network is fine', true],
])('reports "%s": %s', (message, isReported) => {
  sendErrorToSentry({ name: 'Any', error: new Error(message) })
  expect(captured).toHaveBeenCalledTimes(isReported ? 1 : 0)
  expect(tracked).toHaveBeenCalledTimes(isReported ? 1 : 0)
})

it('prefers the `level` option to the one in the context', () => {
  const context = { level: 'error' } as object
  sendErrorToSentry({ name: 'Any', error: 'x', context, level: 'warning' })
  expect(captured.mock.calls[0]?.[1]).toEqual({ level: 'warning' })
})

it('receives the errors of `reportError`', () => {
  reportError({ name: 'LocalStorageGetError', error: typeError })
  expect(tracked).toHaveBeenCalledWith('LocalStorageGetError', expect.anything())
})
