import { StyleSheet } from 'react-native'
import { WebView } from 'react-native-webview'
import type { WebPageProps } from './webPage.types'

/** A page of the web, as large as its parent. It shows its own failures. */
export const WebPage = ({ url, onLoad, onMessage }: WebPageProps) => (
  <WebView
    source={{ uri: url }}
    onLoad={onLoad}
    onMessage={({ nativeEvent }) => onMessage?.(nativeEvent.data)}
    style={styles.page}
  />
)

const styles = StyleSheet.create({ page: { backgroundColor: 'transparent' } })
