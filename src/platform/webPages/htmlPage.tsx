import { Linking } from 'react-native'
import { isWebAddress } from '../links/webAddress'
import type { HtmlPageProps } from './htmlPage.types'
import { htmlWithScript } from './htmlWithScript'
import { PageView } from './pageView'

interface Request {
  url: string
  /** Undefined on Android, which only reports navigations of the whole page. */
  isTopFrame?: boolean
}

/** Allows the page itself and its frames. Everything else is a link, which opens outside of the app. */
function mayLoad({ url, isTopFrame = true }: Request) {
  if (!isTopFrame || url.startsWith('about:')) return true
  Linking.openURL(url).catch(() => {})
  return false
}

/** Shows an HTML string as a web page that fills its parent. */
export const HtmlPage = ({ html, script, onLoad, onLeave, onMessage }: HtmlPageProps) => (
  <PageView
    source={{
      html: htmlWithScript(
        html,
        `(function (post) {${script}})(function (text) { ReactNativeWebView.postMessage(text) })`,
      ),
    }}
    originWhitelist={['*']}
    // With multiple windows, Android opens `target="_blank"` links without calling `onShouldStartLoadWithRequest`.
    setSupportMultipleWindows={false}
    onShouldStartLoadWithRequest={mayLoad}
    onLoadStart={({ nativeEvent }) => isWebAddress(nativeEvent.url) && onLeave()}
    onLoadEnd={onLoad}
    onMessage={({ nativeEvent }) => isWebAddress(nativeEvent.url) || onMessage(nativeEvent.data)}
    onRepeatedCrash={onLeave}
  />
)
