/** Data of a link from Branch, the link service: Branch's own fields, and those that the link was created with. */
export type LinkData = Record<string, unknown>

export interface LinkOpening {
  /** Null if there is an error. */
  params?: LinkData | null
  error?: string | null
  uri?: string
}

export interface LinkOpenings {
  onOpenStart: (opening: { uri: string }) => void
  onOpenComplete: (opening: LinkOpening) => void
}
