import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { WebView, type WebViewProps } from 'react-native-webview'

/**
 * A phone's view of a page. The system ends a page's own process when it needs the room, as while the app is away, and
 * leaves nothing on screen: the page comes anew. One that dies again may never come, which `onDoubt` is told.
 */
export function PageView({ onDoubt, ...props }: WebViewProps & { onDoubt?: () => void }) {
  const [deaths, setDeaths] = useState(0)
  function revive() {
    setDeaths(deaths + 1)
    if (deaths > 0) onDoubt?.()
  }
  return (
    <WebView
      key={deaths}
      {...props}
      onContentProcessDidTerminate={revive}
      onRenderProcessGone={revive}
      style={styles.page}
    />
  )
}

const styles = StyleSheet.create({ page: { backgroundColor: 'transparent' } })
