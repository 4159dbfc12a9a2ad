import { Linking } from 'react-native'
import { isWebAddress } from '../links/webAddress'
import type { HtmlPageProps } from './htmlPage.types'
import { htmlWithScript } from './htmlWithScript'
import { PageView } from './pageView'

interface Request {
  url: string
  /** Androids ask for the whole page alone, and don't say so. */
  isTopFrame?: boolean
}

/** The page itself and frames in it may load; all else is a link. */
function mayLoad({ url, isTopFrame = true }: Request) {
  if (!isTopFrame || url.startsWith('about:')) return true
  Linking.openURL(url).catch(() => {})
  return false
}

/** A page that the app has the text of, as large as its parent. */
export const HtmlPage = ({ html, script, onLoad, onLeave, onMessage }: HtmlPageProps) => (
  <PageView
    source={{
      html: htmlWithScript(
        html,
        `(function (post) {${script}})(function (text) { ReactNativeWebView.postMessage(text) })`,
      ),
    }}
    originWhitelist={['*']}
    // Otherwise an Android opens links for a new window without asking.
    setSupportMultipleWindows={false}
    onShouldStartLoadWithRequest={mayLoad}
    onLoadStart={({ nativeEvent }) => isWebAddress(nativeEvent.url) && onLeave()}
    onLoadEnd={onLoad}
    onMessage={({ nativeEvent }) => isWebAddress(nativeEvent.url) || onMessage(nativeEvent.data)}
    onDoubt={onLeave}
  />
)
