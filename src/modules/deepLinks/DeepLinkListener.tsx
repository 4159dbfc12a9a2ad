import { useEffect } from 'react'
import { forgetLaunchLink, getLaunchLink, onLink } from '@/platform/links/links'
import { handleLink } from './handleLink'

async function followLaunchLink() {
  const url = await getLaunchLink()
  forgetLaunchLink()
  if (url) void handleLink(url, 'inactive')
}

export function DeepLinkListener() {
  useEffect(() => {
    void followLaunchLink()
    return onLink((url) => void handleLink(url, 'background'))
  }, [])

  return null
}
