import { useLocalSearchParams } from 'expo-router'
import { StatusBar, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { CloseIcon } from '@/components/CloseIcon'
import { closeScreen } from '@/components/closeScreen'
import { colors } from '@/components/colors'
import { SafeAreaView } from '@/components/SafeAreaView'
import { Text } from '@/components/Text'
import { isAndroid } from '@/state/platformFacts'
import { morvelaTokens } from '@/ui-kit'
import { LoadingPage } from './LoadingPage'
import { shouldClose } from './shouldClose'
import { type PageOfRoute, usePageOfRoute } from './usePageOfRoute'

const { neutral900, neutral100 } = morvelaTokens.color

/** Shows a web page below a header with its title. The page can send a message to close the screen. */
export function WebViewWithHeader() {
  const page = usePageOfRoute()
  return page && <PageWithHeader page={page} />
}

export function PageWithHeader({ page }: { page: PageOfRoute }) {
  const params = useLocalSearchParams<{
    actionNameToCloseOn?: string | string[]
    darkHeader?: string
    useSafeArea?: string
  }>()
  const insets = useSafeAreaInsets()

  const isDark = params.darkHeader === 'true'
  const isInset = params.useSafeArea === 'true'
  const color = isDark ? neutral100 : colors.dark.text
  // Android draws its status bar on top of the screen, so leave space for it above the header.
  const barEdges = isAndroid ? (['top'] as const) : []
  return (
    <SafeAreaView edges={isInset ? undefined : barEdges} style={styles.screen}>
      {isDark && <StatusBar barStyle="light-content" backgroundColor={neutral900} />}
      <View style={[styles.bar, isDark && { backgroundColor: neutral900 }]}>
        {page.title ? (
          <Text weight="bold" color={color} numberOfLines={1} role="heading">
            {page.title}
          </Text>
        ) : null}
        <CloseIcon top={11} right={12} color={color} onPress={closeScreen} />
      </View>
      <Box flex={1} marginTop={isInset && isAndroid ? insets.top : 0}>
        <LoadingPage
          {...page}
          onMessage={(message) => shouldClose(message, params.actionNameToCloseOn) && closeScreen()}
        />
      </Box>
    </SafeAreaView>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.dark.black },
  bar: {
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 48,
    backgroundColor: colors.dark.background,
  },
})
