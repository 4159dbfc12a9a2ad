import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { WebView, type WebViewProps } from 'react-native-webview'

interface PageViewProps extends WebViewProps {
  /** Called if the page's process is killed again after a reload, because the page may never load then. */
  onRepeatedCrash?: () => void
}

/** A web view that reloads its page if a phone has killed the page's process to free memory. */
export function PageView({ onRepeatedCrash, ...props }: PageViewProps) {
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
