export interface WebPageProps {
  /** With http or https. */
  url: string
  title?: string
  onLoad: () => void
  /** Called with each text that the page posts to the app. */
  onMessage?: (text: string) => void
}
