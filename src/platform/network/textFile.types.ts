export interface TextFile {
  readonly uri: string
  readonly exists: boolean
  text: () => Promise<string>
  delete: () => void
}
