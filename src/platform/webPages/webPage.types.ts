export interface WebPageProps {
  /** With http or https. */
  url: string
  title?: string
  /** The page has come, or says why it hasn't. */
  onLoad: () => void
  /** Called with each text that the page posts to the app, and the origin of the page: it may have led elsewhere. */
  onMessage?: (text: string, origin: string) => void
  /** Nothing has come at all, as without a network. A browser doesn't tell. */
  onFailure?: () => void
  /** The page's server has answered with this error status. A browser doesn't tell. */
  onErrorStatus?: (status: number) => void
}
