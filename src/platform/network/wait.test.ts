import { waitOrReconnect } from './wait'

let mockReport: (report: { isInternetReachable: boolean }) => void
jest.mock('./network', () => ({
  onNetworkChange(listener: typeof mockReport) {
    mockReport = listener
    return () => {}
  },
}))

test('resolves early when the connection returns', async () => {
  const onResolved = jest.fn()
  void waitOrReconnect(60_000).then(onResolved)
  for (const isInternetReachable of [true, false]) mockReport({ isInternetReachable })
  await Promise.resolve()
  expect(onResolved).not.toHaveBeenCalled()
  mockReport({ isInternetReachable: true })
  await Promise.resolve()
  expect(onResolved).toHaveBeenCalled()
})
