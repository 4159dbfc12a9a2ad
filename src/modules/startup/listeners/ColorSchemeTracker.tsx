import { useEffect } from 'react'
import { Appearance } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'

export function ColorSchemeTracker() {
  useEffect(() => {
    const reached = Appearance.getColorScheme() ?? 'none'
    const subscription = Appearance.addChangeListener(({ colorScheme }) =>
      trackInfo('morvela-tv_device-color_scheme-changed', { colorScheme }),
    )
    trackInfo('morvela-tv_device-color_scheme-reached', { colorScheme: reached })
    return () => subscription.remove()
  }, [])

  return null
}
