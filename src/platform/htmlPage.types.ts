export interface HtmlPageProps {
  html: string
  title: string
  /** Runs in the page as soon as its text is there, pictures or not. Its `post` takes a text for the app. */
  script: string
  onLoad: () => void
  onMessage: (text: string) => void
}
