import { useRef, useState } from 'react'
import { randomUUID } from '../device/randomUUID'
import type { HtmlPageProps } from './htmlPage.types'
import { htmlWithScript } from './htmlWithScript'
import { useFrameMessages } from './useFrameMessages'

/** Without an address of its own the page takes the app's for "#". */
const openLinksOutside = `
  document.addEventListener('click', function (event) {
    var link = event.target.closest('a[href]')
    if (!link) return
    if (link.getAttribute('href').charAt(0) === '#') event.preventDefault()
    else link.target = '_blank'
  }, true);
`

/** A page that the app has the text of, as large as its parent. */
export function HtmlPage({ html, title, script, onLoad, onLeave, onMessage }: HtmlPageProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const hasLoaded = useRef(false)
  /** No other page in the frame knows it. */
  const [key] = useState(randomUUID)
  useFrameMessages(frame, (text) => text.startsWith(key) && onMessage(text.slice(key.length)))

  function handleLoad() {
    if (hasLoaded.current) onLeave()
    hasLoaded.current = true
    onLoad()
  }

  // Its scripts would else run as the app's own, with all that the app stores.
  return (
    <iframe
      ref={frame}
      srcDoc={htmlWithScript(
        html,
        `${openLinksOutside}(function (post) {${script}})(function (text) { parent.postMessage('${key}' + text, '*') })`,
      )}
      sandbox="allow-scripts allow-popups allow-popups-to-escape-sandbox"
      title={title}
      onLoad={handleLoad}
      style={style}
    />
  )
}

/** In the scheme that pages have by themselves; beside another one a browser lays white under them. */
const style = { display: 'block', width: '100%', height: '100%', border: 0, colorScheme: 'light' }
