import { useRef } from 'react'
import { useFrameMessages } from './useFrameMessages'
import type { WebPageProps } from './webPage.types'

/** All that a page may do at home, but not to lead the whole window elsewhere: it could pass for the app there. */
const rights = [
  'allow-scripts',
  'allow-same-origin',
  'allow-forms',
  'allow-modals',
  'allow-downloads',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
]

/** A page of the web, as large as its parent. It shows its own failures. */
export function WebPage({ url, title, onLoad, onMessage }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  useFrameMessages(frame, onMessage)

  // Another page in the same frame would be one more step for the browser's way back.
  return (
    <iframe
      key={url}
      ref={frame}
      src={url}
      sandbox={rights.join(' ')}
      title={title ?? url}
      onLoad={onLoad}
      style={style}
    />
  )
}

/** Beside the dark scheme a browser lays white under pages that have no ground of their own. */
const style = { display: 'block', width: '100%', height: '100%', border: 0, colorScheme: 'dark' }
