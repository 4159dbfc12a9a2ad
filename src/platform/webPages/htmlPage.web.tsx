import { useRef, useState } from 'react'
import { randomUUID } from '../device/randomUUID'
import type { HtmlPageProps } from './htmlPage.types'
import { htmlWithScript } from './htmlWithScript'
import { useFrameMessages } from './useFrameMessages'

/**
 * Opens links in a new tab, except links to a position in the page, such as "#". The page has no address of its own, so
 * these would open the app's address in the frame.
 */
const openLinksOutside = `
  document.addEventListener('click', function (event) {
    var link = event.target.closest('a[href]')
    if (!link) return
    if (link.getAttribute('href').charAt(0) === '#') event.preventDefault()
    else link.target = '_blank'
  }, true);
`

/** Shows an HTML string as a web page that fills its parent. */
export function HtmlPage({ html, title, script, onLoad, onLeave, onMessage }: HtmlPageProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const hasLoaded = useRef(false)
  /** The page's messages start with this key. If the frame opens another page, that page doesn't know the key. */
  const [key] = useState(randomUUID)
  useFrameMessages(frame, (text) => text.startsWith(key) && onMessage(text.slice(key.length)))

  function handleLoad() {
    if (hasLoaded.current) onLeave()
    hasLoaded.current = true
    onLoad()
  }

  // The frame is sandboxed, because the page's scripts could otherwise read everything that the app stores.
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

/**
 * Web pages have a light colour scheme by default. If the frame had another one, browsers would add a white background.
 */
const style = { display: 'block', width: '100%', height: '100%', border: 0, colorScheme: 'light' }
