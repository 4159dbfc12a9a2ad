import { useEffect } from 'react'
import { getLaunchLink, onLink } from '@/platform/links/links'
import { handleLink } from './handleLink'

/**
 * True once the launch link was followed. After a sign-out, `DeepLinkListener` is mounted again and the platform
 * returns the same link, which must not be followed twice.
 */
let isLaunchLinkHandled = false

async function handleLaunchLink() {
  if (isLaunchLinkHandled) return
  isLaunchLinkHandled = true
  const url = await getLaunchLink()
  if (url) void handleLink(url, 'inactive')
}

export function DeepLinkListener() {
  useEffect(() => {
    void handleLaunchLink()
    return onLink((url) => void handleLink(url, 'background'))
  }, [])

  return null
}
