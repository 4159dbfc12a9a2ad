export interface WebPageProps {
  /** With http or https. */
  url: string
  title?: string
  /** The page has come, or says why it hasn't. */
  onLoad: () => void
  /** Called with each text that the page posts to the app, and the origin of the page: it may have led elsewhere. */
  onMessage?: (text: string, origin: string) => void
  /** The page couldn't be fetched. A browser doesn't tell, nor the next one. */
  onFail?: () => void
  /** The page's server has answered with this error status. */
  onErrorStatus?: (status: number) => void
}
