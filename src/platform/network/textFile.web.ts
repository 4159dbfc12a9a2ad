import type { TextFile } from './textFile.types'

export type { TextFile }

/** Keeps the text in memory, because web pages can't create files. */
export async function downloadTextFile(
  url: string,
  _name: string,
  onComplete: () => void,
): Promise<TextFile | null> {
  const response = await fetch(url)
  if (!response.ok) throw new Error(`${url} returned status ${response.status}`)
  const text = await response.text()
  onComplete()
  return { uri: url, exists: true, text: async () => text, delete() {} }
}
