import { File, Paths } from 'expo-file-system'
import type { TextFile } from './textFile.types'

export type { TextFile }

/** Fetches a text into the cache, which no backup takes along. */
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
    // Android leaves what had come by then.
    if (file.exists) file.delete()
    // Each phone has words and a language of its own for a lost line; only the service's refusals are told alike.
    if (/response has status/.test(String(error))) throw error
    throw new Error('Network request failed', { cause: error })
  }
}
