import { StatusBar, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { closeScreen } from '@/components/closeScreen'
import { RoundCloseIcon } from '@/components/RoundCloseIcon'
import { SCREEN_PADDING } from '@/state/appConstants'
import { isAndroid } from '@/state/platformFacts'
import { LoadingPage } from './LoadingPage'
import { usePageOfRoute } from './usePageOfRoute'
import { PageWithHeader } from './WebViewWithHeader'

/**
 * Shows a web page on the full screen. Pages from other hosts get a header with their host name, because they could
 * otherwise imitate the app.
 */
export function WebViewModal() {
  const page = usePageOfRoute()
  const insets = useSafeAreaInsets()
  const top = isAndroid ? insets.top : 0
  if (!page) return null
  if (!page.isOwn) return <PageWithHeader page={page} />

  return (
    <View style={[styles.screen, { paddingTop: top }]}>
      <StatusBar barStyle="dark-content" translucent />
      <LoadingPage {...page} />
      <RoundCloseIcon top={top + 6} right={SCREEN_PADDING + 6} onPress={closeScreen} />
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1 } })
