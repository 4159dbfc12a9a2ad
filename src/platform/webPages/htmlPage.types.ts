export interface HtmlPageProps {
  html: string
  title: string
  /** Runs in the page when it has been parsed. Sends strings to `onMessage` by calling `post`. */
  script: string
  onLoad: () => void
  /** Called if a script has replaced the page with another one, or if the page has crashed twice. */
  onLeave: () => void
  /** Called with the messages of this page, but not with those of a page that has replaced it. */
  onMessage: (text: string) => void
}
