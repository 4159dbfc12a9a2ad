import { useRef } from 'react'
import { useFrameMessages } from './useFrameMessages'
import type { WebPageProps } from './webPage.types'

/** Allows everything except navigating the whole window, where the page could pass for the app. */
const sandboxPermissions = [
  'allow-scripts',
  'allow-same-origin',
  'allow-forms',
  'allow-modals',
  'allow-downloads',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
]

/** A web page that fills its parent. It shows its own errors. */
export function WebPage({ url, title, onLoad, onMessage }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  useFrameMessages(frame, onMessage)

  // A new frame for each page, because navigating a frame adds an entry to the browser's history.
  return (
    <iframe
      key={url}
      ref={frame}
      src={url}
      sandbox={sandboxPermissions.join(' ')}
      title={title ?? url}
      onLoad={onLoad}
      style={style}
    />
  )
}

/** The app's scheme is dark. For a frame with another one, browsers add a white background to transparent pages. */
const style = { display: 'block', width: '100%', height: '100%', border: 0, colorScheme: 'dark' }
