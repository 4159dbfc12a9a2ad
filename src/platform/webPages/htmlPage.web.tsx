import { useRef, useState } from 'react'
import { randomUUID } from '../device/randomUUID'
import type { HtmlPageProps } from './htmlPage.types'
import { htmlWithScript } from './htmlWithScript'
import { useFrameMessages } from './useFrameMessages'

/** The page has no address, so a link to "#" would open the app's address in the frame. */
const openLinksOutside = `
  document.addEventListener('click', function (event) {
    var link = event.target.closest('a[href]')
    if (!link) return
    if (link.getAttribute('href').charAt(0) === '#') event.preventDefault()
    else link.target = '_blank'
  }, true);
`

/** A page from an HTML string that fills its parent. */
export function HtmlPage({ html, title, script, onLoad, onLeave, onMessage }: HtmlPageProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const hasLoaded = useRef(false)
  /** Marks the messages of this page. Other pages that the frame may navigate to don't know it. */
  const [key] = useState(randomUUID)
  useFrameMessages(frame, (text) => text.startsWith(key) && onMessage(text.slice(key.length)))

  function handleLoad() {
    if (hasLoaded.current) onLeave()
    hasLoaded.current = true
    onLoad()
  }

  // Sandboxed, because its scripts could otherwise read everything that the app stores.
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

/** Pages have the light scheme by default. For a frame with another one, browsers add a white background. */
const style = { display: 'block', width: '100%', height: '100%', border: 0, colorScheme: 'light' }
