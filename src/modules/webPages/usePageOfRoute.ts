import { useLocalSearchParams } from 'expo-router'
import { useEffect } from 'react'
import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { closeScreen } from '@/components/closeScreen'
import { isWebAddress } from '@/platform/links/webAddress'
import { nameOfPage } from './nameOfPage'

/** Returns the web page that the route's parameters describe. Closes the screen if they don't contain a web address. */
export function usePageOfRoute() {
  const { url, title } = useLocalSearchParams<{ url?: string; title?: string }>()
  const address = isWebAddress(url) ? url : undefined

  useEffect(() => {
    if (address) trackInfo('web_view-opened', { url: sanitizeUrlForLogging(address) })
    else closeScreen()
  }, [address])

  return address === undefined ? null : { url: address, ...nameOfPage(address, title) }
}

export type PageOfRoute = NonNullable<ReturnType<typeof usePageOfRoute>>
