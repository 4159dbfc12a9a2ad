import { File, Paths } from 'expo-file-system'
import type { TextFile } from './textFile.types'

export type { TextFile }

/** Written to a file to test whether the device has enough free space. As large as a long subtitle file. */
const PROBE = ' '.repeat(200_000)

/** Throws the device's own error if it can't store a file, for example because it has no free space. */
function expectWritable(file: File) {
  try {
    file.write(PROBE)
  } finally {
    if (file.exists) file.delete()
  }
}

/** Downloads a text file to the cache folder, which isn't part of the device's backups. */
export async function downloadTextFile(
  url: string,
  name: string,
  onComplete: () => void,
): Promise<TextFile | null> {
  const file = new File(Paths.cache, name)
  try {
    await File.downloadFileAsync(url, file)
    onComplete()
    return file
  } catch (error) {
    if (/response has status/.test(String(error))) throw error
    // The error's text depends on the platform and the language, so it doesn't show what has failed. `expectWritable`
    // throws if the device can't store a file. Otherwise the network has failed.
    expectWritable(file)
    throw new Error('Network request failed', { cause: error })
  }
}
