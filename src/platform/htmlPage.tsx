import { StyleSheet } from 'react-native'
import { WebView } from 'react-native-webview'
import type { HtmlPageProps } from './htmlPage.types'

/** A page that the app has the text of, as large as its parent. */
export const HtmlPage = ({ html, script, onLoad, onMessage }: HtmlPageProps) => (
  <WebView
    source={{
      html: `${html}<script>(function (post) {${script}})(function (text) { ReactNativeWebView.postMessage(text) })</script>`,
    }}
    originWhitelist={['*']}
    onLoadEnd={onLoad}
    onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
    style={styles.page}
  />
)

const styles = StyleSheet.create({ page: { backgroundColor: 'transparent' } })
