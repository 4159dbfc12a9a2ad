import { useLocalSearchParams } from 'expo-router'
import { useEffect } from 'react'
import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { closeScreen } from '@/components/closeScreen'
import { isWebAddress } from '@/platform/links/webAddress'
import { nameOfPage } from './nameOfPage'

/** The page that the route names. Without an address of the web there is none, and the screen closes at once. */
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
