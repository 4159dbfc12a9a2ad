import { PageView } from './pageView'
import type { WebPageProps } from './webPage.types'

const originOf = (url?: string) => /^https?:\/\/[^/?#]+/.exec(url ?? '')?.[0] ?? ''

/** A web page that fills its parent. If it can't be loaded, the web view shows an error message. */
export const WebPage = ({ url, onLoad, onMessage, onFailure, onErrorStatus }: WebPageProps) => (
  <PageView
    source={{ uri: url }}
    onLoadEnd={onLoad}
    onError={onFailure}
    onMessage={({ nativeEvent }) => onMessage?.(nativeEvent.data, originOf(nativeEvent.url))}
    onHttpError={({ nativeEvent }) => onErrorStatus?.(nativeEvent.statusCode)}
    onRepeatedCrash={onFailure}
  />
)
