import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors } from '@/components/colors'
import { FullScreenLoader } from '@/components/FullScreenLoader'
import { WebPage } from '@/platform/webPages/webPage'
import type { WebPageProps } from '@/platform/webPages/webPage.types'

/** Shows a web page, with a spinner on top of it until the page has loaded. */
export function LoadingPage(props: Omit<WebPageProps, 'onLoad'>) {
  const [isLoading, setIsLoading] = useState(true)
  return (
    <View style={styles.page}>
      <WebPage {...props} onLoad={() => setIsLoading(false)} />
      {isLoading && <FullScreenLoader />}
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.dark.background } })
