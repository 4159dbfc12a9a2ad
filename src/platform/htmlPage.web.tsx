import { useRef } from 'react'
import type { HtmlPageProps } from './htmlPage.types'
import { useFrameMessages } from './useFrameMessages'

/** A page that the app has the text of, as large as its parent. */
export function HtmlPage({ html, title, script, onLoad, onMessage }: HtmlPageProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  useFrameMessages(frame, onMessage)

  // Its scripts would else run as the app's own, with all that the app stores.
  return (
    <iframe
      ref={frame}
      srcDoc={`${html}<script>(function (post) {${script}})(function (text) { parent.postMessage(text, '*') })</script>`}
      sandbox="allow-scripts"
      title={title}
      onLoad={onLoad}
      style={style}
    />
  )
}

/** In the scheme that pages have by themselves; beside another one a browser lays white under them. */
const style = { display: 'block', width: '100%', height: '100%', border: 0, colorScheme: 'light' }
