import { useRef } from 'react'
import { useFrameMessages } from './useFrameMessages'
import type { WebPageProps } from './webPage.types'

/** Allows everything except replacing the app with another page, because that page could pretend to be the app. */
const sandboxPermissions = [
  'allow-scripts',
  'allow-same-origin',
  'allow-forms',
  'allow-modals',
  'allow-downloads',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
]

/** A web page that fills its parent. If it can't be loaded, the browser shows an error message in the frame. */
export function WebPage({ url, title, onLoad, onMessage }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  useFrameMessages(frame, onMessage)

  // The `key` creates a new frame for each page, because navigating a frame would add an entry to the browser's
  // history.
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

/**
 * The pages use the app's dark colour scheme. If the frame had another one, browsers would add a white background to
 * transparent pages.
 */
const style = { display: 'block', width: '100%', height: '100%', border: 0, colorScheme: 'dark' }
