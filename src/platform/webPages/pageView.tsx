import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { WebView, type WebViewProps } from 'react-native-webview'

/**
 * A web view that reloads a page whose process was killed. Phones do that to free memory, mostly in the background, and
 * leave an empty view. If the process is killed again, the page may never load: then `onRepeatedCrash` is called.
 */
export function PageView({ onRepeatedCrash, ...props }: WebViewProps & { onRepeatedCrash?: () => void }) {
  const [crashes, setCrashes] = useState(0)
  function reload() {
    setCrashes(crashes + 1)
    if (crashes > 0) onRepeatedCrash?.()
  }
  return (
    <WebView
      key={crashes}
      {...props}
      onContentProcessDidTerminate={reload}
      onRenderProcessGone={reload}
      style={styles.page}
    />
  )
}

const styles = StyleSheet.create({ page: { backgroundColor: 'transparent' } })
