import { useEffect } from 'react'
import { getLaunchLink, onLink } from '@/platform/links/links'
import { handleLink } from './handleLink'

/**
 * Follow the launch link only once: the platform still returns it when this component is mounted again after a
 * sign-out.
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
