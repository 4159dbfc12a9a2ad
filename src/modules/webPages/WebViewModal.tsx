import { StatusBar, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { CloseIcon } from '@/components/CloseIcon'
import { closeScreen } from '@/components/closeScreen'
import { SCREEN_PADDING } from '@/state/appConstants'
import { isAndroid } from '@/state/platformFacts'
import { LoadingPage } from './LoadingPage'
import { usePageOfRoute } from './usePageOfRoute'

const glyphSize = 26

/** A web page over the whole screen. */
export function WebViewModal() {
  const page = usePageOfRoute()
  const insets = useSafeAreaInsets()
  const top = isAndroid ? insets.top : 0
  if (!page) return null

  return (
    <View style={[styles.screen, { paddingTop: top }]}>
      <StatusBar barStyle="dark-content" translucent />
      <LoadingPage {...page} />
      <View style={[styles.disc, { top: top + 6 }]} />
      <CloseIcon top={top + 10} right={SCREEN_PADDING + 10} onPress={closeScreen} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  /** The glyph must be seen on white pages, too. */
  disc: {
    position: 'absolute',
    right: SCREEN_PADDING + 6,
    width: glyphSize + 8,
    height: glyphSize + 8,
    borderRadius: glyphSize,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
})
