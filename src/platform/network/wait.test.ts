import { waitOrReconnect } from './wait'

let mockTell: (report: { isInternetReachable: boolean }) => void
jest.mock('./network', () => ({
  onNetworkChange(listener: typeof mockTell) {
    mockTell = listener
    return () => {}
  },
}))

test('a pause ends when the line is back', async () => {
  const end = jest.fn()
  void waitOrReconnect(60_000).then(end)
  for (const isInternetReachable of [true, false]) mockTell({ isInternetReachable })
  await Promise.resolve()
  expect(end).not.toHaveBeenCalled()
  mockTell({ isInternetReachable: true })
  await Promise.resolve()
  expect(end).toHaveBeenCalled()
})
