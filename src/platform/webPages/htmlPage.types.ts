export interface HtmlPageProps {
  html: string
  title: string
  /** Runs in the page once it is parsed. Sends strings to `onMessage` by calling `post`. */
  script: string
  onLoad: () => void
  /** Called if the page has navigated to another one by a script, or may never load. Links open outside of the app. */
  onLeave: () => void
  /** Called with the messages of this page, but not with those of a page that has replaced it. */
  onMessage: (text: string) => void
}
