export interface WebPageProps {
  /** Must start with http or https. */
  url: string
  title?: string
  /** Called when the page has loaded or has failed to load. */
  onLoad: () => void
  /** Called with each message of the page. Check the origin: the page may have navigated to another site. */
  onMessage?: (text: string, origin: string) => void
  /** Called if the page couldn't be loaded, for example without a connection. Never called in browsers. */
  onFailure?: () => void
  /** Called if the server has returned an error status. Never called in browsers. */
  onErrorStatus?: (status: number) => void
}
