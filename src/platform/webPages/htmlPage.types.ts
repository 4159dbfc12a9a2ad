export interface HtmlPageProps {
  html: string
  title: string
  /** Runs in the page as soon as its text is there, pictures or not. Its `post` takes a text for the app. */
  script: string
  onLoad: () => void
  /**
   * Another page has come in its place, or none may come any more. Links open outside, but a page may lead on by itself.
   */
  onLeave: () => void
  /** Called with what the page posts; another one in its place isn't listened to. */
  onMessage: (text: string) => void
}
