import type { TextFile } from './textFile.types'

export type { TextFile }

/** A page has no files of its own: the text stays in memory. */
export async function downloadTextFile(
  url: string,
  _name: string,
  onComplete: () => void,
): Promise<TextFile | null> {
  const response = await fetch(url)
  if (!response.ok) throw new Error(`${url} was answered ${response.status}`)
  const text = await response.text()
  onComplete()
  return { uri: url, exists: true, text: async () => text, delete() {} }
}
