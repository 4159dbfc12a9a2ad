import { File, Paths } from 'expo-file-system'
import type { TextFile } from './textFile.types'

export type { TextFile }

/** Fetches a text into the app's documents. Null when nothing was stored. */
export async function downloadTextFile(
  url: string,
  name: string,
  onComplete: () => void,
): Promise<TextFile | null> {
  const file = new File(Paths.document, name)
  try {
    const download = File.createDownloadTask(url, file, {
      sessionType: 'foreground',
      onProgress({ bytesWritten, totalBytes }) {
        if (bytesWritten === totalBytes) onComplete()
      },
    })
    return await download.downloadAsync()
  } catch (error) {
    // Android leaves what had come by then.
    if (file.exists) file.delete()
    throw error
  }
}
