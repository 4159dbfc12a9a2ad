import { useEffect } from 'react'
import { getLaunchLink, onLink } from '@/platform/links/links'
import { handleLink } from './handleLink'

/**
 * True once the launch link was followed. `DeepLinkListener` is mounted again after a sign-out, and the platform then
 * still returns the link.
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
