const mockDownload = jest.fn()
jest.mock('expo-file-system', () => ({
  File: class {
    static readonly downloadFileAsync = mockDownload
    exists = false
  },
  Paths: {},
}))

// The phones' twin; without its ending the test would get the browser's.
const { downloadTextFile }: typeof import('./textFile') = jest.requireActual('./textFile.ts')

it.each([
  ['Unable to download a file: response has status 404', /status 404/],
  ['Unable to download a file: Zeitüberschreitung bei der Anforderung.', /^Network request failed$/],
  ['java.net.UnknownHostException: Unable to resolve host', /^Network request failed$/],
])('tells of "%s" in words that everybody knows', async (text, message) => {
  mockDownload.mockRejectedValue(new Error(text))
  await expect(downloadTextFile('url', 'name', () => {})).rejects.toThrow(message)
})
