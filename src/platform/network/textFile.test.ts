const mockDownload = jest.fn()
const mockWrite = jest.fn()
jest.mock('expo-file-system', () => ({
  File: class {
    static readonly downloadFileAsync = mockDownload
    exists = false
    write = mockWrite
  },
  Paths: {},
}))

// By default, tests import the `.web` files. Only the full file name loads the version for phones.
const { downloadTextFile }: typeof import('./textFile') = jest.requireActual('./textFile.ts')

test.each([
  ['Unable to download a file: response has status 404', /status 404/],
  ['Unable to download a file: Zeitüberschreitung bei der Anforderung.', /^Network request failed$/],
  ['java.net.UnknownHostException: Unable to resolve host', /^Network request failed$/],
])('translates the download error "%s"', async (text, message) => {
  mockDownload.mockRejectedValue(new Error(text))
  await expect(downloadTextFile('url', 'name', () => {})).rejects.toThrow(message)
})

test("throws the device's error if it has no free space", async () => {
  mockDownload.mockRejectedValue(new Error('Unable to download a file: Der Vorgang ist fehlgeschlagen.'))
  mockWrite.mockImplementationOnce(() => {
    throw new Error('write failed: ENOSPC (No space left on device)')
  })
  await expect(downloadTextFile('url', 'name', () => {})).rejects.toThrow('No space left on device')
})
