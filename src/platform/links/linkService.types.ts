/** What the link service tells of the link that led to the app: its own facts, and those of the link's maker. */
export type LinkFacts = Record<string, unknown>

export interface LinkOpening {
  /** Null beside an error. */
  params?: LinkFacts | null
  error?: string | null
  uri?: string
}

export interface LinkOpenings {
  onOpenStart: (opening: { uri: string }) => void
  onOpenComplete: (opening: LinkOpening) => void
}
